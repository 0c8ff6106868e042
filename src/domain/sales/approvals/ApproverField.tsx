/*
 * Shows the state of an approver selection that its parent owns: loading, failure with a retry,
 * nobody to ask, one person, or a choice. It keeps no state itself, so a tap goes out through pick
 * and comes back as the new approver in sel.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Spinner, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { ApproverRow } from './ApproverRow';
import type { ApproverSelection } from './useApproverSelection';

/** Who approves, in a form that has a field of its own for the PIN. */
export function ApproverField({ sel }: { sel: ApproverSelection }) {
  // The order of the checks below matters: loading and failure come before none, so that nobody
  // reads that there is no approver while the answer is still open.
  const { isLoading, isError, retry, none, choices, approver, pick } = sel;
  if (isLoading) return <Spinner color={colors.text} />;
  if (isError) {
    return (
      <View style={styles.failure}>
        <Text variant="caption" tone="danger" aria-live="polite" style={styles.fill}>
          No pudimos ver quién puede autorizar esto.
        </Text>
        <Button
          title="Reintentar"
          variant="secondary"
          size="md"
          fullWidth={false}
          onPress={retry}
        />
      </View>
    );
  }
  if (none) {
    return (
      <Text variant="caption" tone="muted">
        No hay nadie con código de autorización que pueda aprobar esto. Pedile a quien administre el
        equipo que le asigne un código a un encargado.
      </Text>
    );
  }
  // Nothing is left to choose here, so the name is plain text instead of a radio group with a
  // single option.
  if (choices.length === 0 && approver) {
    return <Text variant="caption" tone="muted">{`Autoriza: ${approver.name}`}</Text>;
  }
  // The picked row is found by comparing ids, so no row is marked while approver is unset.
  return (
    <View role="radiogroup" aria-label="¿Quién autoriza?" style={styles.people}>
      <Text variant="label" tone="faint">
        ¿Quién autoriza?
      </Text>
      {choices.map(({ id, name }) => (
        <ApproverRow key={id} name={name} isPicked={id === approver?.id} onPress={() => pick(id)} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  failure: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  fill: { flex: 1 },
  people: { gap: space.sm },
});
