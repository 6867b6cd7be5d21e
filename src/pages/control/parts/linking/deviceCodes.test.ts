import { expect, test } from 'vitest'
import { reachableServers, readPcCode, readServerCode } from './deviceCodes'

const code = (fields: object) => JSON.stringify(fields)

test.each([
  [
    { ipAddr: '192.168.1.20', port: 5001 },
    { ipAddr: '192.168.1.20', port: 5001, pcPort: 0 },
  ],
  [
    { ipAddr: 'studio-pc.local', pcPort: '5002' },
    { ipAddr: 'studio-pc.local', port: 0, pcPort: 5002 },
  ],
  [
    { ipAddr: null, ip: '10.0.0.7', port: '' },
    { ipAddr: null, ip: '10.0.0.7', port: 0, pcPort: 0 },
  ],
  [{ ipAddr: 'evil.example/take?x=' }, undefined],
  [{ ipAddr: 'member@evil.example' }, undefined],
  [{ ipAddr: '10.0.0.7', port: '80/take' }, undefined],
  [{ ipAddr: '10.0.0.7', port: 70000 }, undefined],
  [{ ipAddr: ['10.0.0.7'] }, undefined],
  [{ deviceId: 'pc' }, undefined],
])('a PC code %j is read as %j', (fields, read) => {
  expect(readPcCode(code(fields))).toEqual(read)
})

test('a code that is no device gives nothing', () => {
  for (const text of ['https://quvimora.example', '"text"', 'null', '']) {
    expect(readPcCode(text)).toBeUndefined()
    expect(readServerCode(text)).toBeUndefined()
  }
  expect(readServerCode(code({ aiDeviceIp: '10.0.0.8' }))).toBe('10.0.0.8')
  expect(readServerCode(code({ aiDeviceIp: 'http://10.0.0.8' }))).toBeUndefined()
})

test('of the servers that a PC names those with a plain address are offered', () => {
  const [name, ip] = ['studio', '10.0.0.8']
  const listed = [
    { name, ip, port: ' 9000', rtmpPort: '0' },
    { name, ip: '10.0.0.8/take?' },
    { name, ip, port: '80@evil.example' },
    { name, ip, rtmpPort: 70000 },
    { name },
  ]
  expect(reachableServers(listed)).toEqual([{ name, ip, port: 9000, rtmpPort: 0 }])
})
