/*
 * Draws one group of modifiers as a card, with a heading that sums up its state and the list of
 * options below while it is open. The parent owns `open` and hears of taps through `onOpenChange`,
 * while the selection is owned by the chooser. A locked group shows its heading only, a
 * collapsible one gets a heading that can be pressed and a chevron, and the rest have a plain
 * heading. Card and heading count the units from the same selection, so the border and the
 * required mark agree.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Lock from 'lucide-react-native/icons/lock';
import { use, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  groupUnits,
  isCollapsible,
  isGroupUnmet,
} from '@/domain/catalog/modifier-selection/groupRules';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import { Badge, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { SHEET_FIELD } from '@/ui/sheet/sheetTokens';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { chosenSummary, groupStatus, ruleHints } from '../modifierGroupTexts';
import { ProductSheetScrollContext } from '../ProductConfigurationSheet';
import type { ModifierChooser } from '../useModifierSelection';
import { ModifierOptionsList } from './ModifierOptionsList';
import { Ring } from './Ring';

type ModifierGroupSectionProps = {
  group: EffectiveModifierGroup;
  chooser: ModifierChooser;
  open: boolean;
  onOpenChange: (open: boolean) => void;
};

export function ModifierGroupSection({
  group,
  chooser,
  open,
  onOpenChange,
}: ModifierGroupSectionProps) {
  const card = useRef<View>(null);
  const bringIntoView = use(ProductSheetScrollContext);
  const locked = chooser.isLocked(group);
  // A locked group is never marked as unmet, since its options cannot be reached yet.
  const isUnmet = !locked && isGroupUnmet(group, groupUnits(chooser.selection[group.groupId]));
  // `open` is still the value from before the tap, so `!open` means that the group is being
  // opened. Only then is the card scrolled to; folding leaves the position alone. React renders
  // the opened list after this handler, so `bringIntoView` receives the card while it is still
  // folded.
  const toggle = () => {
    onOpenChange(!open);
    if (!open) bringIntoView(card.current);
  };
  // Being locked outweighs the rest: even with `open` set, a locked group has no list and no
  // button to unfold it.
  return (
    <View
      ref={card}
      role="group"
      aria-label={group.name}
      style={[styles.card, isUnmet && styles.unmet]}
    >
      {isCollapsible(group) && !locked ? (
        <View style={styles.header}>
          <Pressable
            role="button"
            aria-expanded={open}
            onPress={toggle}
            style={({ pressed }) => [styles.heading, pressed && styles.pressed]}
          >
            <GroupHeading group={group} chooser={chooser} />
          </Pressable>
          <Pressable
            role="button"
            aria-label={`${open ? 'Recoger' : 'Mostrar'} ${group.name}`}
            // The heading does the same for the keyboard.
            tabIndex={-1}
            onPress={toggle}
            style={({ pressed }) => [styles.fold, pressed && styles.pressed]}
          >
            {open ? (
              <ChevronUp size={20} color={colors.textMuted} />
            ) : (
              <ChevronDown size={20} color={colors.textMuted} />
            )}
          </Pressable>
        </View>
      ) : (
        <View style={styles.heading}>
          <GroupHeading group={group} chooser={chooser} />
        </View>
      )}
      {open && !locked ? <ModifierOptionsList group={group} chooser={chooser} /> : null}
    </View>
  );
}

/**
 * Fills the heading in both forms of the card, pressable or plain, and so has no press handling of
 * its own. At most one icon leads it: the lock, or the mark of a required group that is not
 * locked.
 */
function GroupHeading({ group, chooser }: Pick<ModifierGroupSectionProps, 'group' | 'chooser'>) {
  const appColor = useAppColor();
  const locked = chooser.isLocked(group);
  const choices = chooser.selection[group.groupId] ?? [];
  const units = groupUnits(choices);
  const status = groupStatus(group, units, locked);
  // `status.tone` is used as a key here, so a tone added to `groupStatus` needs a colour in this
  // table too.
  const tones = {
    muted: colors.textMuted,
    warning: colors.warning,
    accent: appColor,
    faint: colors.textFaint,
  };
  // Left empty for a locked group, which also keeps the caption in its muted colour: only a
  // summary of choices gets the accent.
  const summary = locked ? '' : chosenSummary(group, choices);
  // The first text that fits wins: the reason for the lock, then the summary, then the hints on
  // the rules. It has to be `||`, because an empty summary is a string and `??` would keep it. If
  // the hints are empty as well, no caption is drawn.
  const caption = locked
    ? 'Elegí una variante para ver estas opciones'
    : summary || ruleHints(group, choices, chooser.creditsByPool, chooser.unitsByPool);
  return (
    <>
      {locked ? <Lock size={20} color={colors.textMuted} /> : null}
      {group.required && !locked ? <RequiredMark isMet={!isGroupUnmet(group, units)} /> : null}
      <View style={styles.texts}>
        <View style={styles.title}>
          <Text style={styles.name}>{group.name}</Text>
          <Badge label={status.text} color={tones[status.tone]} />
        </View>
        {caption ? (
          <Text variant="caption" tone="muted" style={summary !== '' && { color: appColor }}>
            {caption}
          </Text>
        ) : null}
      </View>
    </>
  );
}

function RequiredMark({ isMet }: { isMet: boolean }) {
  const appColor = useAppColor();
  return isMet ? <CircleCheck size={20} color={appColor} /> : <Ring color={colors.warning} />;
}

/**
 * `overflow` clips the tinted rows at the round corners of the card. `stretch` in the header makes
 * the chevron button as high as the heading, so its whole side can be pressed.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: SHEET_FIELD,
  },
  unmet: {
    borderColor: withAlpha(colors.warning, 0.4),
    backgroundColor: withAlpha(colors.warning, 0.07),
  },
  header: { flexDirection: 'row', alignItems: 'stretch' },
  heading: {
    flex: 1,
    // As high with a caption as without: a choice must not move the options under the finger.
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: 10,
    outlineOffset: -3,
  },
  fold: { width: 48, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: space.xs },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1, fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
});
