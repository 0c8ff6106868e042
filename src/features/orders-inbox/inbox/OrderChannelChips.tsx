import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { ColorFilterChips } from '@/ui';
import { colors } from '@/ui/tokens';
import { channelMeta } from '../rules/channelMeta';
import { CHANNEL_FILTERS } from '../rules/inboxFilters';
import type { InboxChannel, OrdersInbox } from '../rules/ordersInbox';

type OrderChannelChipsProps = {
  counts: OrdersInbox['counts'];
  active: InboxChannel;
  isLoading: boolean;
  onSelect: (channel: InboxChannel) => void;
};

/**
 * Channels without an order are left out, unless one of them is chosen: it has to be left again. The
 * till's own sales answer last, and keep their place until then, so that no chip moves under a finger.
 */
export function OrderChannelChips({ counts, active, isLoading, onSelect }: OrderChannelChipsProps) {
  const hasPlace = (channel: InboxChannel) =>
    counts[channel] > 0 || channel === active || (isLoading && channel === 'POS');
  const shown = CHANNEL_FILTERS.filter((channel) => channel !== 'ALL' && hasPlace(channel));
  return (
    <ColorFilterChips
      compact
      edgeInset={0}
      items={[
        {
          id: null,
          label: 'Todos',
          color: colors.accent,
          icon: LayoutGrid,
          count: isLoading ? null : counts.ALL,
        },
        ...shown.map((id) => ({
          id,
          ...channelMeta(id),
          count: isLoading && id === 'POS' ? null : counts[id],
        })),
      ]}
      activeId={active === 'ALL' ? null : active}
      onSelect={(id) => onSelect((id as InboxChannel | null) ?? 'ALL')}
    />
  );
}
