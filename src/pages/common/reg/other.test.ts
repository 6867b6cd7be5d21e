import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { fill, openPage, page, routes, see, tap, toastText, typeCode, waitFor } from '@tests/app'
import { server } from '@tests/server'

it('registers a number, in Chinese whatever the language', async () => {
  await openPage('pages/common/reg/index', undefined, 'en')
  await tap('其他手机号注册')
  await fill('请输入手机号码', '13900139000')
  await tap('下一步')
  expect(toastText()).toBe('请阅读并同意相关协议')
  await userEvent.click(page().getByRole('checkbox'))
  await tap('下一步')
  await see('已向您手机尾号9000发送验证码')
  await typeCode()
  await tap('下一步')
  await fill('请输入8-16位的英文数字组合，区分大小写', 'letters')
  await tap('点击跳过')
  expect(toastText()).toBe('密码是由8-16位的英文数字组合，区分大小写')
  await fill('请输入8-16位的英文数字组合，区分大小写', 'letters1')
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('注册成功'))
  expect(server.world.members.at(-1)).toMatchObject({
    password: 'letters1',
    detail: { phonenumber: '13900139000' },
  })
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
})
