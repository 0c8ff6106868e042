import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type LineDiscountSheetProps = {
  orderId: string;
  itemId: string;
  itemName: string;
  /** Before discounts. */
  itemLineTotal: number;
  onClose: () => void;
};

const code = lateCode(
  async () => (await import('./line-discount/LineDiscountForm')).LineDiscountForm,
);

/** Takes something off one line of an order. Draw it while it is open. */
export const LineDiscountSheet = (props: LineDiscountSheetProps) => (
  <LateSheet code={code} {...props} />
);
