/*
 * Holds the wording for real-name verification: uploading the ID card, entering name and number,
 * the state of the check, and the authorisation video with face and voice. Importing the module is
 * enough to register it, since the call at the end splits the zh/en pairs into LANMSG_ZH.auth and
 * LANMSG_EN.auth, where each entry is a plain string.
 */
import { addTexts } from '.'

/**
 * The digit in checkStatus and checkTips is the state of the check and ties a heading to its
 * explanation: 0 is in progress, 1 succeeded, 2 failed. State 2 thus reads checkStatus2 with
 * checkTips2, and swapping digits would tell a member the wrong result. tips1 to tips3 are
 * separate hints, not states.
 */
export const auth = {
  tips1: {
    zh: '请拍摄或者相册中选取您的身份证正面图像，并确保正面头像及身份证信息均清晰可见。',
    en: 'Please take a photo or select the front image of your ID card from the album, and ensure that the front profile picture and ID card information are clearly visible.',
  },
  title: { zh: '个人信息', en: 'Personal information' },
  tips2: {
    zh: '我们将保障您的信息安全，请放心填写',
    en: 'We will ensure the security of your information, please feel free to fill it out.',
  },
  name: { zh: '姓名:', en: 'Name:' },
  idCardNo: { zh: '证件号码:', en: 'ID Card:' },
  nameTips: { zh: '请输入姓名', en: 'Please enter your name' },
  idCardNoTips: { zh: '请输入身份证号码', en: 'Please enter the ID card number' },
  tips3: {
    zh: '上传身份证正面，用于实名认证',
    en: 'Upload the front of the ID card for real name authentication',
  },
  checkStatus0: { zh: '认证中', en: 'Certification in progress' },
  checkTips0: {
    zh: '您正在认证中，请耐心等待～',
    en: 'You are currently undergoing authentication, please be patient',
  },
  checkStatus1: { zh: '认证成功', en: 'Authentication successful' },
  checkTips1: { zh: '您的实名认证已经成功', en: 'Your real name authentication has been successful' },
  checkStatus2: { zh: '认证失败', en: 'Authentication failed' },
  checkTips2: {
    zh: '您的实名认证失败，请点击再次进行认证！',
    en: 'Your real name authentication failed, please click to authenticate again!',
  },
  reAuth: { zh: '再次认证', en: 'Re certification' },
  faceTitle: { zh: '录制授权视频', en: 'Authorized video recording' },
  faceRecordBtn: { zh: '重新录制', en: 'Re record' },
  faceEnterRecordBtn: { zh: '进入录制', en: 'Start recording' },
  faceOkTips: { zh: '恭喜！请开始制作视频吧。', en: 'Congratulations! Please start making the video.' },
  faceFailTips: {
    zh: '请确保视频中全程只出现1个人脸，且录音清晰无噪音。',
    en: "Please ensure that only one person's face appears throughout the video and the recording is clear and noise free.",
  },
  faceApplyInfo: {
    zh: '录制视频，用于人脸、声纹认证',
    en: 'Record videos for facial and voiceprint authentication',
  },
  faceRecordTips: { zh: '请先录制授权视频', en: 'Please record an authorized video first' },
  faceTips: {
    zh: '请手持本人身份证，正对摄像头并说出以下内容：“我自愿授权数字人平台使用我的形象进行数字人制作，知晓并自愿承担授权后使用本人数字人形像应用会产生的相关风险。',
    en: 'Please hold your ID card in hand, face the camera, and say the following: "I voluntarily authorize the digital human platform to use my image for digital human production. I am aware of and voluntarily assume the risks associated with using my digital human image application after authorization."',
  },
  start: { zh: '开始认证', en: 'Start authentication' },
}

// Until this has run, the tables have no auth namespace, and reading a key of it throws.
addTexts({ auth })
