import { router } from 'expo-router';
import { showErrorToast } from '@/core/errors/errorToast';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useRejectOnlineOrder } from '@/domain/orders/online/onlineOrderWrites';
import { useOnlineOrderAcceptance } from '../acceptance/useOnlineOrderAcceptance';

/** Answers a waiting order, and then leaves its screen. */
export function useOnlineOrderActions(id: string) {
  const acceptance = useOnlineOrderAcceptance(leave);
  const rejection = useRejectOnlineOrder();
  const isMounted = useIsMounted();
  return {
    acceptance,
    isPending: acceptance.acceptingIds.length > 0 || rejection.isPending,
    accept: () => void acceptance.accept(id),
    async reject(reason: string) {
      try {
        const { paymentStatus, total } = await rejection.mutateAsync({ id, reason });
        const description =
          paymentStatus === 'PAID' ? `Hay que devolver ${formatCLP(total)} al cliente.` : undefined;
        addToast({ title: 'Pedido rechazado', description, color: 'success' });
        if (isMounted()) leave();
      } catch (error) {
        showErrorToast(error);
      }
    },
  };
}

function leave() {
  if (router.canGoBack()) router.back();
}
