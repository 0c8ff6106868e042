/*
 * Confirms the drawn split, and names the parts that are still empty once no items are pending.
 */
import { StyleSheet } from 'react-native';
import { Button, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { SplitDrawing } from '../useSplitDrawing';

export function SplitDrawingFooter({ drawing }: { drawing: SplitDrawing }) {
  // The empty-part text waits for pending to reach 0, because parts without items are normal while
  // assigning. The button counts all parts, empty ones included.
  const { parts, progress, emptyLabels, canSubmit, isCreating, submit } = drawing;
  return (
    <>
      {progress.pending === 0 && emptyLabels.length > 0 ? (
        <Text variant="caption" aria-live="polite" style={styles.warning}>
          {`Sin productos: ${emptyLabels.join(', ')}. Asigná productos o quitá las partes adicionales vacías.`}
        </Text>
      ) : null}
      <Button
        title={`Confirmar división · ${parts.length} personas`}
        loading={isCreating}
        disabled={!canSubmit}
        onPress={submit}
      />
    </>
  );
}

const styles = StyleSheet.create({
  warning: { color: colors.warning },
});
