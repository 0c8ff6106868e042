import { useEffect } from 'react';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { FormSheet } from '@/ui';
import { NfcUnavailable } from './components/NfcUnavailable';
import { NfcWriteForm } from './components/NfcWriteForm';
import { NfcWriteRun } from './components/NfcWriteRun';
import type { NfcWriteTarget } from './nfcWriteSession';
import { useNfcTagWriter } from './useNfcTagWriter';

type NfcWriteSheetProps = { targets: readonly NfcWriteTarget[]; onClose: () => void };

/** Writes the links of QR points on tags, one after the other. Draw it while it is open. */
export function NfcWriteSheet({ targets, onClose }: NfcWriteSheetProps) {
  const writer = useNfcTagWriter();
  const { phase, index } = writer.session;
  const hasNewStep = useChangedJustNow(`${phase} ${index}`);
  useEffect(() => {
    // Whoever holds the phone on a tag doesn't see the screen.
    if (phase === 'TAG_OK') hapticSuccess();
    if (phase === 'ERROR') hapticError();
  }, [phase]);
  return (
    <FormSheet
      title={targets.length > 1 ? `Grabar ${targets.length} tags` : 'Grabar el tag'}
      scrollResetKey={phase === 'IDLE' ? 'form' : 'run'}
      onClose={() => {
        // A tag left between two of its pages would lead nowhere.
        if (!writer.isWriting()) onClose();
      }}
    >
      {!writer.support.ok ? (
        <NfcUnavailable reason={writer.support.reason} onClose={onClose} />
      ) : phase === 'IDLE' ? (
        <NfcWriteForm targets={targets} onStart={writer.start} />
      ) : (
        <NfcWriteRun writer={writer} hasNewStep={hasNewStep} onClose={onClose} />
      )}
    </FormSheet>
  );
}
