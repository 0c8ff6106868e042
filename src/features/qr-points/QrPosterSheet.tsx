import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type QrPosterSubject = {
  /** What is not a table is a place to order at, such as a kiosk. */
  kind: 'TABLE' | 'KIOSK';
  label: string | null;
};

export type QrPosterGate = {
  permanentId: string | null | undefined;
  isActive: boolean;
  /** Left out where no table belongs to the code. */
  tableQrToken?: string | null;
};

export type QrPosterSheetProps = {
  url: string;
  subject: QrPosterSubject;
  gate: QrPosterGate;
  onClose: () => void;
};

const code = lateCode(async () => (await import('./poster/QrPoster')).QrPoster);

/** Shows the page to print and stick on a table or a counter. Draw it while it is open. */
export const QrPosterSheet = (props: QrPosterSheetProps) => <LateSheet code={code} {...props} />;
