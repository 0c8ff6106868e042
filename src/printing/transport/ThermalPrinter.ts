/** A printer paired with this device. */
export type ThermalPrinter = {
  /** Its Bluetooth id: a MAC address or a UUID. */
  deviceId: string;
  name: string;
  /** Characters a line: 32 on 58 mm paper, 48 on 80 mm. */
  cols: 32 | 48;
  hasAutoCutter: boolean;
  /** Where it was paired or linked last. Missing on pairings of older releases. */
  branchId?: string;
  /** The kitchen station whose tickets it prints. */
  station?: string;
  /** The registered printer whose jobs this one prints. */
  printerId?: string;
  /** The station of that one, as it was then: not everybody here may look. */
  linkedStation?: string;
  /** A registered one that people said it isn't: that one stands beside another device. */
  notPrinterId?: string;
  /** Where to write, for printers that don't say it themselves: both or none. */
  serviceUUID?: string;
  characteristicUUID?: string;
};
