import { expect, test } from 'vitest'
import { API } from '@/config/api'

test.each([
  ['numbers stand in decimal', API.common.pay('A1', 20), '/digital/order/pay/A1/20'],
  ['values are encoded', API.video.del('2?a=文'), '/digital/video/delete/2%3Fa%3D%E6%96%87'],
  [
    'no value leads up the path',
    API.video.matrix.addShotVideo('..', 7),
    '/mix/cut/shot/add/stuff/%252E%252E/7',
  ],
  ['a video record ends in a blank', API.video.aigc.detail(7), '/aigc/info/7%20'],
  ['a picture record ends in a blank', API.video.aigc.imagedetail(7), '/ai/img/info/7%20'],
  ['an id in the query', API.my.wallet.delBank('1&2'), '/bankAccount/delete?id=1%262'],
  ['an account record', API.my.third.setLink({ categoryThreeId: 3, id: 8 }), '/digital/order/owner/url/3/8'],
])('%s', (_, path, expected) => {
  expect(path).toBe(expected)
  expect(new URL(path, 'http://api.test').pathname).toBe(expected.replace(/\?.*/, ''))
})

test.each(['../delete/277', 'x/../../delete/277', '..\\delete\\277', 'delete/277'])(
  'an id such as %s makes no other call, also behind a gateway that decodes the path',
  (id) => {
    const { pathname } = new URL(API.video.detail(id), 'http://api.test')
    expect(new URL(decodeURIComponent(pathname), 'http://api.test').pathname).toMatch(
      /^\/digital\/video\/info\/[^/]+$/,
    )
  },
)
