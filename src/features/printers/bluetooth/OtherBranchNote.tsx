import { useKnownBranchName } from '@/domain/branches/branchNames';
import { Text } from '@/ui';

/** Why a printer of this device gets none of the kitchen tickets that are sold here. */
export function OtherBranchNote({ branchId = null }: { branchId?: string | null }) {
  const name = useKnownBranchName(branchId);
  return (
    <Text variant="caption" tone="muted">
      {`Imprime las comandas de ${name ?? 'otra sucursal'}. Para las de esta, quitala y emparejala de nuevo acá.`}
    </Text>
  );
}
