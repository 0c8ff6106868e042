import Store from 'lucide-react-native/icons/store';
import type { Branch, BranchSettings } from '@/domain/branches/types';
import { DetailCard, DetailRow, FormSection, Text } from '@/ui';
import { printedBy } from './printedBy';

type ReceiptsByBranchProps = {
  branches: readonly Branch[];
  /** In the order of the branches, as far as they are known. */
  settings: readonly (BranchSettings | undefined)[];
};

/** The set-up gives each branch texts of its own, so that those of the business may stand nowhere. */
export function ReceiptsByBranch({ branches, settings }: ReceiptsByBranchProps) {
  if (branches.length === 0) return null;
  return (
    <FormSection icon={Store} title="Qué imprime cada sucursal">
      <DetailCard>
        {branches.map(({ id, name }, index) => {
          const own = settings[index];
          return <DetailRow key={id} label={name} value={own ? printedBy(own) : '—'} />;
        })}
      </DetailCard>
      <Text variant="caption" tone="muted">
        Para que una sucursal imprima lo de acá, vaciá sus textos en Configuración › Terminal de
        ventas › Impresión.
      </Text>
    </FormSection>
  );
}
