/*
 * Lets the user pick the dining mode and flags the card when the mode object asks for it. The
 * selector shows no value until a choice was made, even though the store already holds a mode.
 */
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Text } from '@/ui';
import { colors, font } from '@/ui/tokens';
import type { ModeChoice } from '../useModeChoice';
import { DetailsCard } from './DetailsCard';
import { DiningModeSelector } from './DiningModeSelector';

type DiningModeCardProps = { mode: ModeChoice; diningMode: DiningMode; hasTable: boolean };

export function DiningModeCard({ mode, diningMode, hasTable }: DiningModeCardProps) {
  const setDiningMode = useActiveOrderStore((cart) => cart.setDiningMode);
  return (
    <DetailsCard
      title="Modo de consumo"
      aside={<Aside {...mode} hasTable={hasTable} />}
      isFlagged={mode.isFlagged}
    >
      <DiningModeSelector
        value={mode.isChosen ? diningMode : null}
        onChange={(next) => {
          // A pick goes to two places: the mode itself to the store, and the fact of choosing to
          // the mode object.
          setDiningMode(next);
          mode.choose();
        }}
      />
    </DetailsCard>
  );
}

function Aside({ isChosen, hasTable }: { isChosen: boolean; hasTable: boolean }) {
  // Checked before the table, so the call to choose wins even when a table is set.
  if (!isChosen) {
    return (
      <Text variant="caption" style={{ color: colors.warning, fontWeight: font.weight.bold }}>
        Elegí uno
      </Text>
    );
  }
  return hasTable ? (
    <Text variant="caption" tone="faint">
      Definido por la mesa
    </Text>
  ) : null;
}
