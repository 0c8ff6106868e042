/*
 * Puts either the screen's own buttons or those built from the app's actions into one row, and
 * hands a pressed action back to the caller to carry out.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AppAction } from '@/core/navigation/appActionTables';
import { HeaderAction } from '@/ui';
import { space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';

type SubAppHeaderActionsProps = {
  /** The screen's own buttons, in place of the app's; null for none at all. */
  readonly actions?: ReactNode;
  readonly headerActions: readonly AppAction[];
  readonly onAction: (action: AppAction) => void;
};

export function SubAppHeaderActions({
  actions,
  headerActions,
  onAction,
}: SubAppHeaderActionsProps) {
  // Null and undefined differ here: null shows nothing even if the app has actions, undefined
  // falls back to them. Returning null also for an empty list keeps an empty row from adding a gap
  // to the header.
  if (actions === null || (actions === undefined && headerActions.length === 0)) return null;
  return (
    <View style={styles.row}>
      {actions ??
        headerActions.map((action) => (
          <HeaderAction
            key={action.id}
            icon={NAV_ICONS[action.icon]}
            label={action.label}
            primary={action.primary}
            onPress={() => onAction(action)}
          />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
