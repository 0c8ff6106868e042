/*
 * Shows one menu as a card with its name, state, number of products and first weekly slots. The
 * same inner card is wrapped either in a button or in a plain accessible view, depending on
 * whether a press handler is given. The menu is only read here; opening it is left to the caller.
 */
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/text/counted';
import { formatQuantity } from '@/core/text/quantity';
import type { Menu } from '@/domain/catalog/menus/types';
import { Card, IconTile, PressableScale, Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { colors, font, space } from '@/ui/tokens';
import { scheduleSummary } from '../menu-form/schedules/weeklySlots';

/** As many as fit into two lines. */
const SLOTS_SHOWN = 2;

type MenuCardProps = {
  menu: Menu;
  /** Missing for people who may not edit. */
  onPress?: () => void;
};

export function MenuCard({ menu, onPress }: MenuCardProps) {
  const { name, isActive, products } = menu;
  // Read out by screen readers in place of the separate texts, for example "Almuerzo, activo, 12
  // productos".
  const label = `${name}, ${isActive ? 'activo' : 'en pausa'}, ${formatQuantity(products.length)} productos`;
  // Without a handler the card has neither the button role nor the chevron, so nothing suggests
  // that it opens. `accessible` makes the view a single element, which is what lets the label
  // stand for all of its texts.
  if (!onPress) {
    return (
      <View accessible accessibilityRole="text" aria-label={label}>
        <MenuTexts menu={menu} />
      </View>
    );
  }
  return (
    <PressableScale role="button" aria-label={label} onPress={onPress} style={styles.button}>
      <MenuTexts menu={menu} hasChevron />
    </PressableScale>
  );
}

function MenuTexts({ menu, hasChevron = false }: { menu: Menu; hasChevron?: boolean }) {
  const { accent } = useAppControlColors();
  const { name, isActive, products } = menu;
  // One colour for the bar, the icon and the state word, so the three can't disagree. The state is
  // also written out and doesn't depend on the colour alone.
  const color = isActive ? accent : colors.textFaint;
  return (
    <Card style={styles.card}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <IconTile icon={UtensilsCrossed} tint={color} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text variant="caption" style={{ color }}>
            {isActive ? 'Activo' : 'En pausa'}
          </Text>
        </View>
        <Text variant="caption" tone="muted">
          {counted(products.length, 'producto', 'productos')}
        </Text>
        <View style={styles.times}>
          <CalendarClock size={14} color={colors.textFaint} />
          <Text variant="caption" tone="muted" numberOfLines={2} style={styles.slots}>
            {slotsText(menu)}
          </Text>
        </View>
      </View>
      {hasChevron ? <ChevronRight size={18} color={colors.textFaint} /> : null}
    </Card>
  );
}

function slotsText({ schedules }: Pick<Menu, 'schedules'>): string {
  // An empty list would otherwise be joined to an empty string and leave the clock icon without a
  // text.
  if (schedules.length === 0) return 'Sin horario semanal · disponible para programar';
  // With five schedules `more` is 3, so two summaries are followed by "+3 franjas". With one or
  // two it is negative or zero, and the suffix is left out.
  const more = schedules.length - SLOTS_SHOWN;
  return [
    ...schedules.slice(0, SLOTS_SHOWN).map(scheduleSummary),
    ...(more > 0 ? [`+${more} franjas`] : []),
  ].join(' · ');
}

/**
 * The bar is positioned absolutely along the left edge, so it takes no room in the row, and the
 * card's hidden overflow cuts it to the card's shape. `minWidth: 0` lets long texts shrink instead
 * of pushing the chevron out.
 */
const styles = StyleSheet.create({
  button: { borderRadius: 16 },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md, overflow: 'hidden' },
  bar: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 3 },
  texts: { flex: 1, minWidth: 0, gap: space.xs },
  heading: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm },
  name: { flex: 1, minWidth: 0, fontWeight: font.weight.medium },
  times: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  slots: { flex: 1, minWidth: 0 },
});
