import { Button } from '@/ui';
import { DteStatusView } from './DteStatusView';
import { useIssueDteAction } from './useIssueDteAction';

type IssueDteButtonProps = { orderId: string; orderStatus: string };

export function IssueDteButton({ orderId, orderStatus }: IssueDteButtonProps) {
  const { enabled, issue, isIssuing, documentId } = useIssueDteAction(orderId, orderStatus);
  if (documentId) return <DteStatusView documentId={documentId} />;
  if (!enabled) return null;
  return (
    <Button
      title={isIssuing ? 'Emitiendo…' : 'Emitir boleta'}
      variant="secondary"
      loading={isIssuing}
      onPress={() => void issue()}
    />
  );
}
