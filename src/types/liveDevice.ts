/** The chosen AI presenter device. */
export interface LiveFindDevice {
  ip?: string
  webPort?: string | number
}

/** The bound PC suite or phone. */
export interface LiveBindDevice {
  ip?: string
  port?: string | number
}

export interface DeviceLiveStatus {
  /** Set while a broadcast runs. */
  status?: unknown
}

export interface NetworkStatusSync {
  deviceId: string
  /** 1: the phone that controls, 2: the phone that plays. */
  deviceType: 1 | 2
  wifiId: string
}
