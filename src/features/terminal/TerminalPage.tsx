/*
 * Chooses the one view that the terminal shows, from the till, the permission to sell and a
 * colleague's cart. The order of the returns is their priority, and the hooks all run before the
 * first of them, as React requires.
 */
import { useEffect, useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { useColleaguesCart } from '@/domain/sales/cart/colleaguesCart';
import { OpenSessionView } from '@/domain/till/opening/OpenSessionView';
import { usePosSession } from '@/domain/till/usePosSession';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { FormScope } from '@/shell/pages/FormScope';
import { useTerminalAhead } from './data/usePosTerminal';
import { ClosedSessionSummary } from './gate/ClosedSessionSummary';
import { ColleaguesCart } from './gate/ColleaguesCart';
import { SellingForbidden } from './gate/SellingForbidden';
import { TerminalSkeleton } from './gate/TerminalSkeleton';
import { Terminal } from './screen/Terminal';

/** Nothing is sold without an open till. */
export function TerminalPage({ recoverOrderId }: { recoverOrderId?: string }) {
  const till = usePosSession();
  useTerminalAhead();
  const canSell = useCan('POS_CREATE_ORDER');
  const colleague = useColleaguesCart();
  // A tap on the cart while the till loads is kept here and reaches Terminal as opensCart.
  const [wantsCart, setWantsCart] = useState(false);
  const isOpen = Boolean(till.session);
  // The terminal has opened it by then. After the next change of tills nobody has asked for it.
  useEffect(() => {
    if (isOpen) setWantsCart(false);
  }, [isOpen]);
  if (till.isLoading) return <TerminalSkeleton onOpenCart={() => setWantsCart(true)} />;
  // Comes before the till is looked at, so whoever may not sell gets no form to open one either.
  if (!canSell) return <SellingForbidden />;
  if (till.session && colleague) return <ColleaguesCart colleague={colleague} />;
  if (till.session) return <Terminal recoverOrderId={recoverOrderId} opensCart={wantsCart} />;
  // The opening form has to wait until there is no closed session left to show.
  if (till.lastClosedSession) {
    return <ClosedSessionSummary session={till.lastClosedSession} onDismiss={till.dismissClosed} />;
  }
  return (
    <FormScope>
      <OpenSessionView Header={SubAppHeader} till={till} />
    </FormScope>
  );
}
