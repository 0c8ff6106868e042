import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type RefundSheetProps = {
  orderId: string;
  onRefunded: () => void;
  onClose: () => void;
};

const code = lateCode(async () => (await import('./refund/RefundForm')).RefundForm);

/** Gives back money of a paid order. Draw it while it is open. */
export const RefundSheet = (props: RefundSheetProps) => <LateSheet code={code} {...props} />;
