const LABELS: Readonly<Record<string, string>> = {
  POS: 'Mostrador',
  ONLINE: 'Online',
  QR: 'QR',
  DELIVERY: 'Delivery',
  KIOSK: 'Kiosko',
};

/** As reports call a sales channel. The lists of orders have names of their own. */
export const channelLabel = (channel: string) => LABELS[channel] ?? channel;
