import type { QrSheetLayout } from '../qrSheetLayout';

export type DesignerProps = {
  layout: QrSheetLayout;
  /** Called at once for every letter and choice, with what it changes. */
  onChange: (changes: Partial<QrSheetLayout>) => void;
};
