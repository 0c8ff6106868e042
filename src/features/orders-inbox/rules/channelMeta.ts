/*
 * Adds the drawable icon to the label and colour that the domain keeps for a sales channel.
 */
import Globe from 'lucide-react-native/icons/globe';
import QrCode from 'lucide-react-native/icons/qr-code';
import Store from 'lucide-react-native/icons/store';
import Tablet from 'lucide-react-native/icons/tablet';
import { channelMetaData } from '@/domain/orders/online/channelMeta';
import type { Icon } from '@/ui/icon';

const ICONS: Readonly<Record<string, Icon>> = { Globe, QrCode, Tablet, Store };

/** How a sales channel is shown. */
export function channelMeta(channel: string) {
  const { label, color, icon } = channelMetaData(channel);
  // An icon name without an entry above is shown as a shop.
  return { label, color, icon: ICONS[icon] ?? Store };
}
