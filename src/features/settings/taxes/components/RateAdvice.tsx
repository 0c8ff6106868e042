/*
 * Gives the advice under the list of rates: a standing note on where the IVA mode is set, and
 * before it a warning when the default rate in force differs from the percentage on electronic
 * documents.
 */
import Info from 'lucide-react-native/icons/info';
import { useOpenRoute } from '@/shell/dock/useOpenRoute';
import { Callout } from '@/ui';
import type { TaxHealth } from '../taxRateRules';

/** The rate of every electronic tax document. */
const DOCUMENT_PERCENTAGE = 19;

/**
 * The percentage can be text, so it is compared as a number: '19.00' becomes 19 and stays quiet,
 * '10.00' becomes 10 and warns.
 */
export function RateAdvice({ health: { level, rate } }: { health: TaxHealth }) {
  const openRoute = useOpenRoute();
  return (
    <>
      {level === 'ok' && Number(rate.percentage) !== DOCUMENT_PERCENTAGE ? (
        <Callout
          variant="warning"
          title="El DTE declara 19% fijo"
          description={`La boleta/factura electrónica se emite siempre con IVA 19%, así que con ${rate.percentage}% el total del ticket y el del documento no van a coincidir.`}
        />
      ) : null}
      <Callout
        icon={Info}
        title="Esto define el porcentaje, no cómo se aplica"
        description="Que el IVA vaya incluido en el precio o se sume encima se configura por sucursal, en Ajustes › Terminal POS."
        action={{ label: 'Ir a la pestaña IVA', onPress: () => openRoute('/settings/taxes') }}
      />
    </>
  );
}
