/*
 * Lists the tax rates and opens a sheet to create or edit one. The queried rates are judged once
 * by taxHealth, and that verdict feeds the summary, the problem callout above the rows and the
 * advice below them. The create button, the rows and the callout all set the same sheet state,
 * which decides whether a form is mounted and for which rate. Closing the form sets it back to
 * null.
 */
import Percent from 'lucide-react-native/icons/percent';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { Callout } from '@/ui';
import { DefaultRateProblem } from './components/DefaultRateProblem';
import { RateAdvice } from './components/RateAdvice';
import { TaxRateRow } from './components/TaxRateRow';
import { TaxRateFormSheet } from './TaxRateFormSheet';
import { otherDefault, sortRates, summarizeRates, taxHealth } from './taxRateRules';

/** A rate for editing it. */
type OpenSheet = TaxRate | 'new' | null;

export function TaxRatesListPage() {
  const query = useTaxRates();
  const rates = query.data ?? [];
  // Before the query has data the list is empty and this reads 'missing', so the callout below
  // waits for query.data instead of raising a false alarm.
  const health = taxHealth(rates);
  const isEditor = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // A closed sheet and 'new' both give undefined here; only sheet itself tells them apart.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  // Left undefined for readers, which makes the rows plain and takes the button off the callout.
  const open = isEditor ? setSheet : undefined;
  // The form is keyed by the rate's id, so another rate gets a fresh form and no typed text
  // carries over.
  return (
    <ListPage
      title="Impuestos"
      summary={summarizeRates(rates, health)}
      create={
        isEditor && {
          label: 'Nueva tasa',
          emptyLabel: 'Crear impuesto',
          onPress: () => setSheet('new'),
        }
      }
      intro={
        <>
          {isEditor ? null : (
            <Callout
              title="Solo lectura"
              description="Tu rol no puede crear ni editar tasas de impuesto."
            />
          )}
          {query.data ? <DefaultRateProblem health={health} onOpen={open} /> : null}
        </>
      }
      query={query}
      rows={sortRates(rates)}
      separator="fullLine"
      renderRow={(rate) => <TaxRateRow rate={rate} onPress={open && (() => open(rate))} />}
      errorLabel="No se pudieron cargar las tasas."
      emptyLabel="Todavía no hay tasas de impuesto."
      emptyIcon={Percent}
      footer={<RateAdvice health={health} />}
    >
      {sheet ? (
        <TaxRateFormSheet
          key={edited?.id ?? 'new'}
          rate={edited}
          otherDefault={otherDefault(rates, edited?.id)}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </ListPage>
  );
}
