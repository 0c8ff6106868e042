/*
 * Draws one deleted table as a card with its code, area and seats beside a button to recover it.
 * It holds no state: the parent decides which row is restoring and which are disabled.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { DiningTable } from '@/domain/room/tables/types';
import { Button, Card, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

/**
 * The two flags are separate because a restore can block rows other than its own: isRestoring
 * changes the label and adds the spinner, while disabled alone stops the press.
 */
type DeletedTableRowProps = {
  table: DiningTable;
  isRestoring: boolean;
  disabled: boolean;
  onRestore: () => void;
};

export const DeletedTableRow = ({
  table: { code, area, seats },
  isRestoring,
  disabled,
  onRestore,
}: DeletedTableRowProps) => (
  <Card style={styles.card}>
    <View style={styles.texts}>
      <Text numberOfLines={2} style={styles.strong}>
        {`Mesa ${code}`}
      </Text>
      {area ? (
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {area}
        </Text>
      ) : null}
      <Text variant="caption" tone="faint">
        {`${seats} ${seats === 1 ? 'asiento' : 'asientos'}`}
      </Text>
    </View>
    <Button
      title={isRestoring ? 'Recuperando…' : 'Recuperar'}
      accessibilityLabel={`Recuperar mesa ${code}`}
      variant="secondary"
      size="md"
      fullWidth={false}
      leading={isRestoring ? <ActivityIndicator size="small" color={colors.text} /> : null}
      disabled={disabled}
      onPress={onRestore}
    />
  </Card>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.medium },
});
