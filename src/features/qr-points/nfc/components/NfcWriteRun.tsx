/*
 * Draws one session of the writer from its first wait to its summary. The texts come ready from
 * writer.copy, and the phase picks the colour and the buttons. A press goes to the writer, whose
 * new session then comes back as the next drawing; nothing of the run is kept here. The texts sit
 * in a polite live region, so screen readers announce a new phase.
 */
import { StyleSheet, View } from 'react-native';
import { nfcChipLabel } from '@/domain/room/nfc-tags/nfcChips';
import { Button, Text } from '@/ui';
import { useAppColor } from '@/ui/appColor';
import { colors, font, space } from '@/ui/tokens';
import { currentNfcTarget, type NfcWriteSession } from '../nfcWriteSession';
import type { useNfcTagWriter } from '../useNfcTagWriter';
import { TargetChange } from './TargetChange';

type NfcWriteRunProps = {
  writer: ReturnType<typeof useNfcTagWriter>;
  /** A tap may still be meant for the buttons of the step before. */
  hasNewStep: boolean;
  onClose: () => void;
};

/** Where the run is, and what people can do there. */
export function NfcWriteRun({ writer, hasNewStep, onClose }: NfcWriteRunProps) {
  const { session, copy } = writer;
  const { phase, chip, index, targets } = session;
  const appColor = useAppColor();
  // A finished session still has the index of its last target, which would go on being checked for
  // changes.
  const target = phase === 'FINISHED' ? null : currentNfcTarget(session);
  // With two targets, index 0 gives 1 < 2 and "Siguiente soporte", index 1 gives 2 < 2 and
  // "Terminar". Both call writer.next, which finishes the run when no target is left.
  const hasNext = index + 1 < targets.length;
  // Drops a press on a step that has just appeared; it isn't kept for later. Otherwise the second
  // tap of a double tap on "Reintentar" could land on "Cancelar" and end the run.
  const whenSettled = (act: () => void) => () => {
    if (!hasNewStep) act();
  };
  return (
    <>
      <View aria-live="polite" style={styles.state}>
        {copy.progress ? (
          <Text variant="caption" tone="muted" style={styles.centered}>
            {copy.progress}
          </Text>
        ) : null}
        <Text style={[styles.headline, { color: colorOf(session) ?? appColor }]}>
          {copy.headline}
        </Text>
        <Text tone="muted" style={styles.centered}>
          {copy.hint}
        </Text>
        {chip ? (
          <Text variant="caption" tone="faint">
            {nfcChipLabel(chip)}
          </Text>
        ) : null}
      </View>
      {target ? <TargetChange target={target} /> : null}
      {phase === 'TAG_OK' ? (
        <Button
          title={hasNext ? 'Siguiente soporte' : 'Terminar'}
          onPress={whenSettled(writer.next)}
        />
      ) : null}
      {phase === 'ERROR' ? (
        <>
          <Button title="Reintentar" onPress={whenSettled(writer.retry)} />
          <Button
            title={hasNext ? 'Saltear este y seguir' : 'Terminar'}
            variant="secondary"
            onPress={whenSettled(writer.next)}
          />
        </>
      ) : null}
      {phase === 'FINISHED' ? <Button title="Cerrar" onPress={whenSettled(onClose)} /> : null}
      {phase === 'WAITING' || phase === 'WRITING' || phase === 'LOCKING' ? (
        <Button
          title="Cancelar"
          variant="ghost"
          disabled={phase !== 'WAITING'}
          onPress={whenSettled(writer.cancel)}
        />
      ) : null}
    </>
  );
}

/** None while the run goes on. */
function colorOf({ phase, warning }: NfcWriteSession) {
  if (phase === 'ERROR') return colors.danger;
  if (phase !== 'TAG_OK') return null;
  // A tag whose lock failed has its link but can still be changed, so it doesn't get the colour of
  // full success.
  return warning ? colors.warning : colors.success;
}

const styles = StyleSheet.create({
  state: { alignItems: 'center', gap: space.sm, paddingVertical: space.xl },
  headline: { fontSize: font.size.xl, fontWeight: font.weight.bold, textAlign: 'center' },
  centered: { textAlign: 'center' },
});
