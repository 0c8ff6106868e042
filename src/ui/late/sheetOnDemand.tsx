import type { ComponentType } from 'react';
import { useLasts } from '@/core/timing/useLasts';
import { type LateCode, lateCode } from '@/platform/screenCode/lateCode';
import { PosBottomSheet } from '../sheet/PosBottomSheet';
import { StateView } from '../state/StateView';
import { useLateCode } from './useLateCode';

/** Mostly the code is at hand, and a sheet for so short a wait would only flicker. */
const PATIENCE_MS = 150;

type SheetProps = { onClose: () => void };

/**
 * A big sheet that stays out of the app's start, with the properties of the component that `load`
 * brings: `sheetOnDemand(async () => (await import('./refund/RefundForm')).RefundForm)`. Draw it
 * while it is open. Unlike with React's own `lazy`, a file lost on the way doesn't end the app.
 */
export function sheetOnDemand<Props extends SheetProps>(load: () => Promise<ComponentType<Props>>) {
  const code = lateCode(load);
  return (props: Props) => <LateSheet code={code} sheet={props} />;
}

type LateSheetProps<Props> = { code: LateCode<ComponentType<Props>>; sheet: Props };

function LateSheet<Props extends SheetProps>({ code, sheet }: LateSheetProps<Props>) {
  const { part: Sheet, isLoading, retry } = useLateCode(code);
  const isSlow = useLasts(!Sheet, PATIENCE_MS);
  if (Sheet) return <Sheet {...sheet} />;
  return (
    <PosBottomSheet
      visible={isSlow}
      onClose={sheet.onClose}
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
