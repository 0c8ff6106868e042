/*
 * Shows the inbox states as a row of tabs and reports the chosen one. The chips know the tab for
 * all states by a null id, so ALL becomes null on the way in and null becomes ALL again on the way
 * out.
 */
import Layers from 'lucide-react-native/icons/layers';
import { ColorFilterChips } from '@/ui';
import { colors } from '@/ui/tokens';
import { INBOX_STATE_LABELS, type InboxState } from '../rules/inboxFilters';
import { orderAppearance } from '../rules/orderAppearance';

type OrderStateChipsProps = { active: InboxState; onSelect: (state: InboxState) => void };

/** Whose look a tab takes: an order to accept waits, and an open sale is about its money. */
const STATUS_OF: Partial<Record<InboxState, string>> = { APPROVAL: 'PENDING', PENDING: 'PAID' };

const STATES = Object.keys(INBOX_STATE_LABELS) as InboxState[];

/**
 * Built once, since labels and looks don't depend on props. APPROVAL borrows the look of PENDING,
 * while READY has no entry in STATUS_OF and is looked up under its own name.
 */
const TABS = STATES.map((state) => ({
  label: INBOX_STATE_LABELS[state],
  ...(state === 'ALL'
    ? { id: null, color: colors.accent, icon: Layers }
    : { id: state, ...orderAppearance(STATUS_OF[state] ?? state) }),
}));

export const OrderStateChips = ({ active, onSelect }: OrderStateChipsProps) => (
  <ColorFilterChips
    appearance="tabs"
    compact
    edgeInset={0}
    items={TABS}
    activeId={active === 'ALL' ? null : active}
    onSelect={(id) => onSelect((id as InboxState | null) ?? 'ALL')}
  />
);
