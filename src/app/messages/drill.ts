/*
 * Adds the wording for starting a drill to both language tables, including a busy server and a
 * result not yet saved.
 */
import { addTexts } from '.'

export const drill = {
  opening: { zh: '开启演练', en: 'Starting the drill' },
  wait: { zh: '正在为您开启演练，请稍等', en: 'Your drill is starting, please wait' },
  busy: {
    zh: '服务器忙不过来了，请稍后再试！',
    en: 'The server is too busy, please try again later!',
  },
  gotIt: { zh: '【我知道了】', en: 'Got it' },
  notSaved: {
    zh: '尚未保存到服务器，是否重试？',
    en: 'The server has not saved this yet. Try again?',
  },
}

addTexts({ drill })
