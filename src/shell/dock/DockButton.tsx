/*
 * Draws one dock shortcut: a pressable slot with an icon, a badge and a one-line label. DockButton
 * takes the item and the app's colours, leaves the choice between picture, disc and pill to
 * DockPicture, and adds DockBadge when there is a count. PrincipalDockButton wraps it: it reads
 * the cart's total from the store, derives badge, label colour and fill from it, and hands
 * DockButton a changed copy of the item.
 */
import { Image, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { PressableScale, Text, tabularNums } from '@/ui';
import { colors, font, radius } from '@/ui/tokens';
import { DOCK_ICON_SIZE, DOCK_SLOT_WIDTH } from './dockConstants';
import type { DockItem } from './dockItems';

export type DockLook = {
  readonly appColor: string;
  readonly activePillBg: string;
};

type DockButtonProps = DockLook & {
  readonly it: DockItem;
  /** The slot's width; a longer label widens it. */
  readonly ancho?: number;
  /** Takes its part of the row's spare width. */
  readonly grows?: boolean;
  readonly onLayout?: (event: LayoutChangeEvent) => void;
  /** The disc of a principal button has the app's colour. */
  readonly isFilled?: boolean;
};

/** The principal button tells of the cart. A new line there draws no other one anew. */
export function PrincipalDockButton({ it, ...button }: DockButtonProps) {
  // The selector yields the total as a number, so a cart change that leaves the total alone draws
  // nothing anew.
  const cartCount = useActiveOrderStore((cart) => cart.totalItems());
  const isFilled = cartCount > 0;
  // A count of 0 becomes null, so an empty cart has no badge. A principal item with another key
  // keeps its own badge, though the cart still decides whether its disc is filled.
  const badge = it.key === 'pos.cart' ? cartCount || null : it.badge;
  const labelColor = isFilled ? button.appColor : colors.textMuted;
  return <DockButton {...button} it={{ ...it, badge, labelColor }} isFilled={isFilled} />;
}

/**
 * The badge is read out with its full number: 120 follows the label as "(120)" while DockBadge
 * shows 99+. A null or 0 badge leaves the plain label.
 */
export function DockButton({
  it,
  ancho = DOCK_SLOT_WIDTH,
  grows = false,
  onLayout,
  appColor,
  activePillBg,
  isFilled = false,
}: DockButtonProps) {
  const { label, badge, active } = it;
  return (
    <PressableScale
      haptic
      scaleTo={0.94}
      role="button"
      aria-label={badge ? `${label} (${badge})` : label}
      aria-selected={active}
      onPress={it.press}
      onLongPress={it.onLongPress}
      onLayout={onLayout}
      style={[styles.slot, { minWidth: ancho, flexGrow: grows ? 1 : 0 }]}
    >
      <View style={styles.iconBox}>
        <DockPicture it={it} appColor={appColor} activePillBg={activePillBg} isFilled={isFilled} />
        {badge ? <DockBadge count={badge} /> : null}
      </View>
      <Text
        variant="caption"
        numberOfLines={1}
        maxFontSizeMultiplier={1.1}
        style={[
          styles.label,
          active && styles.activeLabel,
          { color: active ? appColor : it.labelColor },
        ]}
      >
        {label}
      </Text>
    </PressableScale>
  );
}

type DockPictureProps = DockLook & { it: DockItem; isFilled: boolean };

function DockPicture({ it, appColor, activePillBg, isFilled }: DockPictureProps) {
  const { Icon, image, active, principal } = it;
  if (image) {
    return (
      <View style={styles.ring}>
        <Image source={image} style={styles.image} />
      </View>
    );
  }
  // Appending 33 adds an alpha of 0x33, 51 of 255 or a fifth, so appColor has to be a six-digit
  // hex colour here: #102030 becomes #10203033.
  if (principal) {
    return (
      <View style={[styles.disc, { backgroundColor: isFilled ? appColor : `${appColor}33` }]}>
        <Icon size={20} color={isFilled ? colors.onAccent : colors.text} />
      </View>
    );
  }
  return (
    <View style={[styles.pill, active && { backgroundColor: activePillBg }]}>
      <Icon size={22} color={active ? appColor : it.iconColor} strokeWidth={active ? 2.2 : 1.8} />
    </View>
  );
}

/**
 * 99 is shown as it is, 100 as 99+. The text doesn't grow with the system's font size, since the
 * badge is just 16 high.
 */
const DockBadge = ({ count }: { count: number }) => (
  <View style={styles.badge}>
    <Text maxFontSizeMultiplier={1} style={styles.badgeText}>
      {count > 99 ? '99+' : count}
    </Text>
  </View>
);

const centered = { alignItems: 'center', justifyContent: 'center' } as const;
/**
 * Pill and disc share the size of iconBox, so a change between them moves neither label nor badge.
 */
const iconSquare = { ...centered, width: DOCK_ICON_SIZE, height: DOCK_ICON_SIZE };

const styles = StyleSheet.create({
  slot: { ...centered, flexShrink: 0, minHeight: 48, gap: 2 },
  iconBox: iconSquare,
  pill: { ...iconSquare, borderRadius: 11 },
  disc: { ...iconSquare, borderRadius: DOCK_ICON_SIZE / 2 },
  ring: { borderWidth: 2, borderColor: 'rgba(255,255,255,0.7)', borderRadius: radius.pill },
  image: { width: 24, height: 24, borderRadius: 12 },
  label: { marginHorizontal: 2, fontSize: 11, lineHeight: 14 },
  activeLabel: { fontWeight: font.weight.medium },
  badge: {
    ...centered,
    position: 'absolute',
    top: 0,
    right: -6,
    height: 16,
    minWidth: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    backgroundColor: colors.accent,
    // Keeps it apart from a disc of the same colour.
    boxShadow: `0 0 0 2px ${colors.dockSurface}`,
  },
  badgeText: {
    ...tabularNums,
    fontSize: 10,
    lineHeight: 14,
    fontWeight: font.weight.bold,
    color: colors.onAccent,
  },
});
