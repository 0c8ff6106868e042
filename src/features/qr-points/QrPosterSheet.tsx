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

export const QrPosterSheet = (_props: QrPosterSheetProps) => null;
