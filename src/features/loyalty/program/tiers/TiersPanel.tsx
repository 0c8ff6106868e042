/*
 * Fills the parts panel with the program's tiers, each shown by its name, the points it starts at
 * and its multiplier. TierForm has to send through the same writes as are given here, or the panel
 * wouldn't notice a running save.
 */
import { formatPoints } from '@/domain/guests/loyalty/loyaltyPoints';
import { loyaltyTierWrites } from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyTier } from '@/domain/guests/loyalty/types';
import { Text } from '@/ui';
import { font } from '@/ui/tokens';
import { PartsPanel } from '../parts/PartsPanel';
import { TierForm } from './components/TierForm';

type TiersPanelProps = { tiers: readonly LoyaltyTier[]; canManage: boolean };

/**
 * Number drops the trailing zeros of a stored multiplier: "1.50" reads ×1.5.
 */
export const TiersPanel = ({ tiers, canManage }: TiersPanelProps) => (
  <PartsPanel
    title="Niveles (tiers)"
    noun="nivel"
    emptyText="Sin niveles. Agregá niveles para premiar a clientes frecuentes con multiplicadores."
    parts={tiers}
    canManage={canManage}
    writes={loyaltyTierWrites}
    renderTexts={({ name, minPoints, multiplier }) => (
      <>
        <Text numberOfLines={1} style={{ fontWeight: font.weight.medium }}>
          {name}
        </Text>
        <Text variant="caption" tone="muted">
          {`≥ ${formatPoints(minPoints)} pts · ×${Number(multiplier)}`}
        </Text>
      </>
    )}
    renderForm={(tier, onClose) => <TierForm tier={tier} onClose={onClose} />}
  />
);
