/*
 * Registers the tutorial that leads new members from linking an account through choosing products
 * and making a video to publishing it, with its closing hints and buttons.
 */
import { addTexts } from '.'

/**
 * The title promises four steps, so it has to change if a step is added or removed. Names in
 * brackets, such as [My], quote labels of the interface and need to follow them when those are
 * renamed.
 */
export const guide = {
  title: {
    zh: '欢迎加入Quvimora！以下四步教您带货赚钱',
    en: 'Welcome to Quvimora! Here are four steps to teach you how to make money by selling goods',
  },
  step1: {
    zh: '第一步，进入【我的】-【内容平台账号管理】授权第三方账号',
    en: 'Step 1, go to [My] - [Content Platform Account Management] to authorize third-party accounts',
  },
  step2: {
    zh: '第二步，进入【我的】-【选品管理】选择你想带货的商品',
    en: 'Step 2, go to [My] - [Product Selection Management] and select the products you want to sell',
  },
  step3: {
    zh: '第三步，进入【制作视频】通过Quvimora数字人技术快速制作短视频',
    en: 'Step 3, go to [Video] to quickly make short videos with Quvimora digital human technology',
  },
  step4: {
    zh: '第四步，进入【发布】把选品带进短视频并发布到第三方平台',
    en: 'Step 4, enter [Publish] to bring the selected products into a short video and publish it on a third-party platform',
  },
  stepTips1: {
    zh: '最后，您只要等着收佣金就好啦！',
    en: 'Finally, just wait for the commission to be collected!',
  },
  stepTips2: { zh: '您可以在【我的发布】查看您的业绩', en: 'You can check your performance in [My Posts]' },
  next: { zh: '下一步', en: 'Next' },
  review: { zh: '再看一遍', en: 'Review' },
  closeBtn: { zh: '关闭教程', en: 'Close' },
}

addTexts({ guide })
