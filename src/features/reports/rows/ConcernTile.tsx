import { StatTile } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';
import { countOrNone } from './reportTexts';

type ConcernTileProps = { label: string; count: number | undefined; icon: Icon; tone: string };

/** A count that had better be 0, and stays in the background then. */
export const ConcernTile = ({ label, count, icon, tone }: ConcernTileProps) => (
  <StatTile
    label={label}
    value={countOrNone(count)}
    icon={icon}
    tone={count ? tone : colors.textFaint}
  />
);
