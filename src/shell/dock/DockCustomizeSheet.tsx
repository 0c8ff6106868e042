/*
 * Lets the user arrange an app's dock in a bottom sheet: move a shortcut up or down, hide or show
 * it, or reset the lot. DockActionList reads the preferences and the allowed actions, and each
 * press is passed on at once through the dockPrefs functions, without a draft or a save step. The
 * list keeps no state of its own: what it shows comes from useDockPrefs and useAllowedActions.
 * DockActionRow and RowButton draw what they get and call back.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { StyleSheet, View } from 'react-native';
import { gatedDockActions, isHiddenInDock } from '@/core/navigation/appActions';
import type { AppAction } from '@/core/navigation/appActionTables';
import {
  resetDockPrefs,
  setDockOrder,
  toggleDockAction,
  useDockPrefs,
} from '@/core/navigation/dockPrefs';
import { PosBottomSheet, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';
import { useAllowedActions } from './useAllowedActions';

type DockCustomizeSheetProps = {
  readonly appId: string;
  readonly open: boolean;
  readonly onClose: () => void;
};

export function DockCustomizeSheet({ appId, open, onClose }: DockCustomizeSheetProps) {
  return (
    <PosBottomSheet visible={open} onClose={onClose} title="Personalizar dock">
      <View style={styles.list}>
        <DockActionList appId={appId} />
      </View>
    </PosBottomSheet>
  );
}

function DockActionList({ appId }: { appId: string }) {
  const prefs = useDockPrefs(appId);
  // The list is picked with the same preferences that each row's hidden state is read from. As
  // prefs comes last in the spread, it would win over a field of that name in the context.
  const actions = useAllowedActions((context) => gatedDockActions(appId, { ...context, prefs }));
  // Exchanges the entries at index and index + 1 and hands over the whole order. With ids a, b, c,
  // d and index 1 the parts are [a], [c, b] and [d], which gives a, c, b, d. Moving a row up is
  // the same exchange asked of the row before it, so row 2 calls it with 1. The first row gets no
  // way up and the last none down, which keeps both indexes within the list.
  const swapWithNext = (index: number) => {
    const ids = actions.map(({ id }) => id);
    setDockOrder(appId, [
      ...ids.slice(0, index),
      ...ids.slice(index, index + 2).reverse(),
      ...ids.slice(index + 2),
    ]);
  };
  return (
    <>
      {actions.map((action, index) => (
        <DockActionRow
          key={action.id}
          action={action}
          isHidden={isHiddenInDock(action, prefs)}
          onToggle={action.primary ? undefined : () => toggleDockAction(appId, action.id)}
          onMoveUp={index > 0 ? () => swapWithNext(index - 1) : undefined}
          onMoveDown={index < actions.length - 1 ? () => swapWithNext(index) : undefined}
        />
      ))}
      <Pressable
        role="button"
        aria-label="Restablecer los accesos de esta app"
        onPress={() => resetDockPrefs(appId)}
        style={({ pressed }) => [styles.reset, pressed && styles.pressed]}
      >
        <Text variant="caption" tone="muted">
          Restablecer
        </Text>
      </Pressable>
    </>
  );
}

type DockActionRowProps = {
  readonly action: AppAction;
  readonly isHidden: boolean;
  /** Absent for what always stays. */
  readonly onToggle?: () => void;
  /** Absent at the end of the list. */
  readonly onMoveUp?: () => void;
  readonly onMoveDown?: () => void;
};

/**
 * The rest object holds the three callbacks, each undefined where its move isn't possible, and
 * they go on to RowButton as they are. A hidden row is dimmed as a whole, but its eye button still
 * works, so that it can be shown again.
 */
function DockActionRow({ action, isHidden, ...moves }: DockActionRowProps) {
  const ActionIcon = NAV_ICONS[action.icon];
  return (
    <View role="group" aria-label={action.label} style={[styles.row, isHidden && styles.hiddenRow]}>
      <ActionIcon size={18} color={colors.text} />
      <Text numberOfLines={1} style={styles.label}>
        {action.label}
      </Text>
      <RowButton icon={ChevronUp} label="Subir" onPress={moves.onMoveUp} />
      <RowButton icon={ChevronDown} label="Bajar" onPress={moves.onMoveDown} />
      <RowButton
        icon={isHidden ? EyeOff : Eye}
        label={isHidden ? 'Mostrar' : 'Ocultar'}
        color={isHidden ? colors.textFaint : colors.accent}
        onPress={moves.onToggle}
      />
    </View>
  );
}

type RowButtonProps = {
  readonly icon: Icon;
  readonly label: string;
  readonly color?: string;
  readonly onPress?: () => void;
};

/**
 * A missing onPress both disables the button and dims it to 0.3. It still takes up its 44-wide
 * place, so the icons line up from row to row.
 */
function RowButton({ icon: Glyph, label, color = colors.textMuted, onPress }: RowButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        pressed && styles.pressed,
        !onPress && styles.disabled,
      ]}
    >
      <Glyph size={18} color={color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingLeft: space.lg,
    paddingRight: space.xs,
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceAlt,
  },
  hiddenRow: { opacity: 0.5 },
  label: { flex: 1, marginLeft: space.md },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.fieldFocus },
  disabled: { opacity: 0.3 },
  reset: {
    alignSelf: 'center',
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
  },
});
