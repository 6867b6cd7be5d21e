/*
 * Turns the nested table of names into one flat list when the module loads, with each area
 * pointing to the one above it. The order of the table decides the ids, so inserting a city moves
 * the ids of all that follow.
 */
import type { AreaInfo, DeliveryAddress } from '../../src/types/area'

export interface DevArea extends AreaInfo {
  parent?: number
}

/** The cities of each province with their districts; some cities have none. */
const provinces: Record<string, Record<string, string>> = {
  浙江省: {
    杭州市: '西湖区 上城区 滨江区 余杭区 萧山区',
    宁波市: '海曙区 江北区 鄞州区',
    温州市: '鹿城区 瓯海区',
    金华市: '婺城区 义乌市',
  },
  广东省: {
    广州市: '天河区 越秀区 白云区 番禺区',
    深圳市: '南山区 福田区 宝安区 龙岗区',
    东莞市: '',
    中山市: '',
  },
  北京市: { 北京市: '东城区 西城区 朝阳区 海淀区 丰台区' },
  上海市: { 上海市: '黄浦区 徐汇区 静安区 浦东新区' },
  江苏省: { 南京市: '玄武区 鼓楼区 江宁区', 苏州市: '姑苏区 工业园区 昆山市', 无锡市: '梁溪区 滨湖区' },
  福建省: { 福州市: '鼓楼区 台江区', 厦门市: '思明区 湖里区 集美区', 泉州市: '丰泽区 晋江市' },
  四川省: { 成都市: '锦江区 武侯区 双流区', 绵阳市: '涪城区 游仙区' },
  新疆维吾尔自治区: { 乌鲁木齐市: '天山区 沙依巴克区', 巴音郭楞蒙古自治州: '库尔勒市 和静县' },
}

export const CHINA = 1

/** The one country of the tree, its provinces, their cities and districts. */
export const areas: DevArea[] = [{ id: CHINA, code: '86', name: '中国' }]

/**
 * The id is always the index plus one: 浙江省 becomes 2, 杭州市 3 and 西湖区 4 with code "864".
 */
function add(name: string, parent: number): number {
  const id = areas.length + 1
  areas.push({ id, code: `86${id}`, name, parent })
  return id
}

for (const [province, cities] of Object.entries(provinces)) {
  const provinceId = add(province, CHINA)
  for (const [city, districts] of Object.entries(cities)) {
    const cityId = add(city, provinceId)
    // Splitting an empty text still yields one empty piece, which the filter drops.
    for (const district of districts.split(' ').filter(Boolean)) add(district, cityId)
  }
}

/** As some servers do, it writes the regions as texts. */
export function demoAddresses(): DeliveryAddress[] {
  const city = areas.find(({ name }) => name === '杭州市')!
  // District names can repeat, as 鼓楼区 does in 南京市 and 福州市, so the parent is compared too.
  const district = areas.find(({ name, parent }) => name === '西湖区' && parent === city.id)!
  return [
    {
      id: 61,
      receiverName: '林晓雯',
      receiverPhone: '13900002468',
      country: CHINA,
      state: String(city.parent),
      city: String(city.id),
      district: String(district.id),
      address: '文三路 90 号 3 幢 1202',
    },
  ]
}
