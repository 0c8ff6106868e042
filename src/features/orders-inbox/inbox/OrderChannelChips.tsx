import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { ColorFilterChips } from '@/ui';
import { colors } from '@/ui/tokens';
import { channelMeta } from '../rules/channelMeta';
import { CHANNEL_FILTERS } from '../rules/inboxFilters';
import type { InboxChannel, OrdersInbox } from '../rules/ordersInbox';

type OrderChannelChipsProps = {
  counts: OrdersInbox['counts'];
  active: InboxChannel;
  onSelect: (channel: InboxChannel) => void;
};

/** Channels without an order are left out, unless one of them is chosen: it has to be left again. */
export function OrderChannelChips({ counts, active, onSelect }: OrderChannelChipsProps) {
  const shown = CHANNEL_FILTERS.filter(
    (channel) => channel !== 'ALL' && (counts[channel] > 0 || channel === active),
  );
  return (
    <ColorFilterChips
      compact
      edgeInset={0}
      items={[
        { id: null, label: 'Todos', color: colors.accent, icon: LayoutGrid, count: counts.ALL },
        ...shown.map((id) => ({ id, ...channelMeta(id), count: counts[id] })),
      ]}
      activeId={active === 'ALL' ? null : active}
      onSelect={(id) => onSelect((id as InboxChannel | null) ?? 'ALL')}
    />
  );
}
