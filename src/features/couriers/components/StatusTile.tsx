/*
 * Fixes the tile size at 40, so courier and delivery rows match.
 */
import { IconTile } from '@/ui';
import type { Icon } from '@/ui/icon';

export const StatusTile = ({ icon, color }: { icon: Icon; color: string }) => (
  <IconTile icon={icon} tint={color} size={40} />
);
