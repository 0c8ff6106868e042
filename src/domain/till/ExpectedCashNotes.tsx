import type { PosSession } from '@/domain/open-till/types';
import { CourierCashLine } from './CourierCashLine';
import { OldFiguresLine } from './OldFiguresLine';
import { UnsentCashLine } from './UnsentCashLine';

type ExpectedCashNotesProps = {
  session: PosSession;
  /** Zero where it has a row of its own. */
  unsentCash: number;
};

/** Below the expected cash of a till: what it includes, and how old it is. */
export const ExpectedCashNotes = ({ session, unsentCash }: ExpectedCashNotesProps) => (
  <>
    <UnsentCashLine cash={unsentCash} />
    <CourierCashLine session={session} />
    <OldFiguresLine tillId={session.id} />
  </>
);
