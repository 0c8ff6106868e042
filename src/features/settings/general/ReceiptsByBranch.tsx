import Store from 'lucide-react-native/icons/store';
import { useBranches, useSettingsOf } from '@/domain/branches/branchQueries';
import { DetailCard, DetailRow, FormSection, Text } from '@/ui';
import { printedBy } from './printedBy';

/** The set-up gives each branch texts of its own, so that those of the business may stand nowhere. */
export function ReceiptsByBranch() {
  const branches = useBranches({ isActive: true }).data?.items ?? [];
  const settings = useSettingsOf(branches.map(({ id }) => id));
  if (settings.every(({ data }) => !data)) return null;
  return (
    <FormSection icon={Store} title="Qué imprime cada sucursal">
      <DetailCard>
        {branches.map(({ id, name }, index) => {
          const own = settings[index]?.data;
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
