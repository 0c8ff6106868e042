import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type VoidOrderSheetProps = {
  orderId: string;
  /** How people call the order. */
  orderLabel?: string;
  onVoided: () => void;
  onClose: () => void;
};

const code = lateCode(async () => (await import('./void/VoidOrderForm')).VoidOrderForm);

/** Undoes an order that nobody has paid. Draw it while it is open. */
export const VoidOrderSheet = (props: VoidOrderSheetProps) => <LateSheet code={code} {...props} />;
