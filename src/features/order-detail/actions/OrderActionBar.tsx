/*
 * Lays out the actions of an order as a bar and a menu, from a layout that says which action goes
 * where and specs that say how each looks and what it does. The main action, or a loading button
 * while it isn't known yet, shares a row with "Más", and the step that advances the order gets its
 * own button. The bar and the menu are handed separately to `children`, so the caller decides
 * where each is drawn. Whether the menu is open is kept here and reported through onMenuToggle.
 */
import Ellipsis from 'lucide-react-native/icons/ellipsis';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { ChargeButton } from '@/features/checkout/ChargeButton';
import { type ActionSpec, Button } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { keepActions, type OrderActionId, type OrderActionLayout } from './buildOrderActions';
import { OrderActionMenu } from './OrderActionMenu';
import type { OrderActionSpecs } from './useOrderActionSpecs';

type OrderActionBarProps = {
  layout: OrderActionLayout;
  specs: OrderActionSpecs;
  /** Why no products can be added. */
  note?: string;
  onMenuToggle?: (isOpen: boolean) => void;
  /** Places the bar and its menu. */
  children: (bar: ReactNode, menu: ReactNode) => ReactNode;
};

/**
 * Titles for the button that stands in while the main action is awaited. buildOrderActions awaits
 * no other actions than these two.
 */
const AWAITED: Partial<Record<OrderActionId, string>> = {
  charge: 'Cobrar',
  'delivery-publish': 'Reparto',
};

/** The main action, the order's next step beside it, and everything else behind "Más". */
export function OrderActionBar({
  layout,
  specs,
  note,
  onMenuToggle,
  children,
}: OrderActionBarProps) {
  const [isMenuOpen, setMenuOpen] = useState(false);
  // Opening and closing both pass through here, so the caller's idea of the menu can't drift from
  // the state.
  function toggleMenu(isOpen: boolean) {
    setMenuOpen(isOpen);
    onMenuToggle?.(isOpen);
  }
  const { bottom } = useSafeAreaInsets();
  const { isLow } = useBreakpoint();
  const { primary, awaited } = layout;
  // Charging only opens a sheet, of the whole or of its parts. The others act at once, and may stand
  // where the last tap went.
  const hasChanged = useChangedJustNow(primary ?? awaited);
  // A main action that has just replaced another shows as loading for a moment, so that a tap
  // meant for the old one doesn't set off the new one. An awaited 'charge' that becomes the
  // primary 'charge' is the same value to the hook, and counts as no change.
  const isNew = hasChanged && primary !== 'charge' && primary !== 'split';
  // 'advance' has its own button in the bar, so the menu leaves it out; a group that held nothing
  // else disappears with it.
  const groups = keepActions(layout.groups, (action) => action !== 'advance');
  // The groups never hold the primary action, so this is false when 'advance' is the main button,
  // and it isn't drawn twice.
  const hasSecondStep = layout.groups.some(({ actions }) => actions.includes('advance'));
  return children(
    <View style={[styles.bar, isLow && styles.low, { paddingBottom: Math.max(bottom, space.lg) }]}>
      <View style={[styles.row, isLow && styles.fill]}>
        {awaited ? <Button title={AWAITED[awaited] ?? ''} loading style={styles.fill} /> : null}
        {primary ? <MainButton spec={specs[primary]} isNew={isNew} /> : null}
        {groups.length > 0 ? (
          <Button
            title="Más"
            accessibilityLabel="Más acciones de la orden"
            variant="secondary"
            fullWidth={false}
            leading={<Ellipsis size={20} color={colors.text} />}
            onPress={() => toggleMenu(true)}
            style={!primary && !awaited && styles.fill}
          />
        ) : null}
      </View>
      {hasSecondStep ? <NextStepButton spec={specs.advance} isBeside={isLow} /> : null}
    </View>,
    <OrderActionMenu
      visible={isMenuOpen}
      groups={groups}
      specs={specs}
      note={note}
      onClose={() => toggleMenu(false)}
    />,
  );
}

type MainButtonProps = { spec: ActionSpec; isNew: boolean };

function MainButton({ spec, isNew }: MainButtonProps) {
  // Renamed to Glyph because JSX takes a lower-case tag for a built-in element, not for a
  // component.
  const { label, icon: Glyph, busy, onPress } = spec;
  const { onPrimary } = useAppControlColors();
  return (
    <ChargeButton
      title={label}
      loading={busy || isNew}
      leading={<Glyph size={20} color={onPrimary} />}
      onPress={onPress}
      style={styles.fill}
    />
  );
}

/**
 * On a low screen it stands beside the row and keeps to its own width, so the row can fill the
 * rest; otherwise it spans the bar below.
 */
function NextStepButton({ spec, isBeside }: { spec: ActionSpec; isBeside: boolean }) {
  return (
    <ChargeButton
      title={spec.label}
      variant="ghost"
      size="md"
      fullWidth={!isBeside}
      loading={spec.busy}
      onPress={spec.onPress}
    />
  );
}

const styles = StyleSheet.create({
  bar: { gap: space.xs },
  low: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  fill: { flex: 1 },
});
