/**
 * Turns the codes of connections and paper widths into text for display; a code without an entry
 * is shown as it is.
 */
const CONNECTIONS: Readonly<Record<string, string>> = {
  WIFI: 'WiFi',
  ETHERNET: 'Ethernet',
  CLOUD: 'Nube',
  BLUETOOTH: 'Bluetooth',
  USB: 'USB',
};

const WIDTHS: Readonly<Record<string, string>> = { MM_80: '80 mm', MM_58: '58 mm' };

export const connLabel = (type: string) => CONNECTIONS[type] ?? type;

export const widthLabel = (width: string) => WIDTHS[width] ?? width;
