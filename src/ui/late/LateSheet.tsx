import { type ComponentType, useEffect, useState } from 'react';
import type { LateCode } from '@/platform/screenCode/lateCode';
import { PosBottomSheet } from '../sheet/PosBottomSheet';
import { StateView } from '../state/StateView';
import { useLateCode } from './useLateCode';

/** Mostly the code is at hand, and a sheet for so short a wait would only flicker. */
const PATIENCE_MS = 150;

type SheetProps = { onClose: () => void };

type LateSheetProps<Props> = Props & { code: LateCode<ComponentType<Props>> };

/**
 * A big sheet that stays out of the app's start. Draw it while it is open, with its code declared
 * beside the component: `lateCode(async () => (await import('./ChargeSheet')).ChargeSheet)`. Unlike
 * with React's own `lazy`, a file lost on the way doesn't end the app.
 */
export function LateSheet<Props extends SheetProps>({ code, ...props }: LateSheetProps<Props>) {
  const { part: Sheet, isLoading, retry } = useLateCode(code);
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  if (Sheet) return <Sheet {...(props as unknown as Props)} />;
  return (
    <PosBottomSheet
      visible={isSlow}
      onClose={props.onClose}
      title={isLoading ? 'Abriendo…' : 'No se pudo abrir'}
    >
      <StateView
        loading={isLoading}
        error
        errorLabel="Revisá tu conexión: cuando vuelva, se abre solo."
        onRetry={retry}
        skeletonRows={3}
      />
    </PosBottomSheet>
  );
}
