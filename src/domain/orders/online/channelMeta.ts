import type { SalesChannel } from '../types';

type ChannelMeta = {
  label: string;
  /** The name of an icon. */
  icon: string;
  color: string;
};

export const CHANNEL_META: Readonly<Record<SalesChannel, ChannelMeta>> = {
  ONLINE: { label: 'Web', icon: 'Globe', color: '#06B6D4' },
  QR: { label: 'QR mesa', icon: 'QrCode', color: '#A78BFA' },
  KIOSK: { label: 'Kiosco', icon: 'Tablet', color: '#F59E0B' },
  POS: { label: 'Caja', icon: 'Store', color: '#8A8F98' },
};

/** A channel that this app doesn't know yet goes by its own name. */
export const channelMetaData = (channel: string): ChannelMeta =>
  CHANNEL_META[channel as SalesChannel] ?? { ...CHANNEL_META.POS, label: channel };
