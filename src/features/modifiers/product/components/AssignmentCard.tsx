/*
 * Draws one assigned modifier group: its name, a badge when `ingredientMode` is set, its rules in
 * words and the shared credit pool if it has one. The two buttons come and go together with
 * `onEditRules`; one calls back to the caller, the other navigates to the modifiers route by
 * itself.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { Badge, Button, Card, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { describeModifierRules } from '../../assignment/describeModifierRules';

type AssignmentCardProps = {
  assignment: ProductModifierGroup;
  name: string;
  /**
   * May be missing even when the assignment has a pool, for instance before the pools have loaded;
   * the card then uses a general wording.
   */
  poolName?: string;
  /** Missing for those who only look. */
  onEditRules?: () => void;
};

export function AssignmentCard({ assignment, name, poolName, onEditRules }: AssignmentCardProps) {
  // The route gets the id of the group, not that of the assignment, and the shorthand in
  // `router.push` relies on the name `groupId`.
  const { creditPoolId, freeIncludedQuantity, modifierGroupId: groupId } = assignment;
  // The pool's credits are in force instead.
  const freeIncluded = creditPoolId ? 0 : freeIncludedQuantity;
  // With 2 free units and a pool the rules are described with `freeIncluded` 0, without a pool
  // with 2. The spread still carries the raw `freeIncludedQuantity` beside it.
  return (
    <Card style={styles.card}>
      <View role="group" aria-label={name} style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {assignment.ingredientMode ? (
          <View style={styles.badge}>
            <Badge label="Para quitar ingredientes" />
          </View>
        ) : null}
        <Text variant="caption" tone="muted">
          {describeModifierRules({ ...assignment, freeIncluded })}
        </Text>
        {creditPoolId ? (
          <Text variant="caption" tone="muted">
            Cupo compartido: {poolName ?? 'Créditos compartidos'}
          </Text>
        ) : null}
      </View>
      {onEditRules ? (
        <View style={styles.buttons}>
          <Button
            title="Editar reglas"
            variant="secondary"
            size="md"
            style={styles.button}
            onPress={onEditRules}
          />
          <Button
            title="Editar opciones"
            variant="ghost"
            size="md"
            style={styles.button}
            onPress={() => router.push({ pathname: '/catalog/modifiers', params: { groupId } })}
          />
        </View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  texts: { gap: space.xs },
  name: { fontWeight: font.weight.bold },
  badge: { alignSelf: 'flex-start' },
  buttons: { flexDirection: 'row', gap: space.sm },
  // The longer title gets more room on a narrow phone.
  button: { flexGrow: 1, flexShrink: 1 },
});
