/*
 * Draws the key figures as a grid of tiles, giving each the look that belongs to its key. Label,
 * value and change come from the service.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import Percent from 'lucide-react-native/icons/percent';
import Scale from 'lucide-react-native/icons/scale';
import Ticket from 'lucide-react-native/icons/ticket';
import Undo2 from 'lucide-react-native/icons/undo-2';
import type { ReportKpi } from '@/domain/reports/useOverview';
import { StatGrid, StatTile } from '@/ui';
import type { StatTileProps } from '@/ui/stat/StatTile';
import { colors } from '@/ui/tokens';
import { dirFromPct } from '../period/reportRange';

/**
 * For refunds and cash less is better, which polarity tells the tile. A key that isn't listed
 * still gets its tile, as spreading undefined adds no props.
 */
const LOOKS: Readonly<Record<string, Pick<StatTileProps, 'icon' | 'tone' | 'polarity'>>> = {
  avgTicket: { icon: Ticket, tone: '#38BDF8' },
  margin: { icon: Percent, tone: colors.success },
  refunds: { icon: Undo2, tone: colors.danger, polarity: 'lower-better' },
  tips: { icon: HandCoins, tone: '#A78BFA' },
  cash: { icon: Scale, tone: colors.warning, polarity: 'lower-better' },
  inventory: { icon: Boxes, tone: '#2DD4BF' },
};

/**
 * The direction that the service names goes first; only without one is it worked out from the
 * percentage.
 */
export const KpiGrid = ({ kpis }: { kpis: readonly ReportKpi[] }) => (
  <StatGrid>
    {kpis.map(({ key, label, value, deltaPct, direction }) => (
      <StatTile
        key={key}
        label={label}
        value={value}
        deltaPct={deltaPct ?? undefined}
        direction={direction ?? dirFromPct(deltaPct)}
        {...LOOKS[key]}
      />
    ))}
  </StatGrid>
);
