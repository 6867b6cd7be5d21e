/*
 * Registers the notices on closing an account, with the support address filled in when the module
 * loads.
 */
import { addTexts } from '.'

/** Where members write when they can't close their account in the app. */
const mailbox: string = import.meta.env.VITE_SUPPORT_EMAIL || 'support@quvimora.example'

/**
 * Both versions of txt1 promise handling within 15 hours, so a new deadline has to be entered
 * twice. An unset or empty VITE_SUPPORT_EMAIL falls back to the default mailbox, so the sentence
 * doesn't lose its address.
 */
export const unsubscribe = {
  txt2: {
    zh: '注销账号之后，我们将停止为您提供产品或服务，并依据您的要求，删除您的个人信息，法律法规另有规定的除外。',
    en: 'After canceling your account, we will stop providing you with products or services and delete your personal information according to your request, except as otherwise provided by laws and regulations.',
  },
  txt1: {
    zh: `若您无法注销，您可通过向邮箱:${mailbox}发送邮件提交账号注销的申请邮件中请注明您要注销的APP账号、昵称，以及您的联系方式(电话号码、邮箱地址)，我们会在15个小时之内人工为您完成核查和处理。`,
    en: `If you cannot cancel your account, you can submit an application for account cancellation by sending an email to ${mailbox}. Please indicate the APP account you want to cancel, your nickname, and your contact information (phone number, email address) in the email. We will complete the verification and processing for you within 15 hours.`,
  },
}

addTexts({ unsubscribe })
