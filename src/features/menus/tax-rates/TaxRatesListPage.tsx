/*
 * Lists the tax rates and opens the sheet that adds or edits one. A single `sheet` state says
 * which sheet is open, and both the header action and the rows set it. Somebody without the edit
 * permission sees the same list with a notice, and gets no handler that could open the sheet. The
 * sheet is keyed by the rate's id, so going to another rate mounts a fresh form.
 */
import Percent from 'lucide-react-native/icons/percent';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, Callout, HeaderAction, Screen, StateView } from '@/ui';
import { space } from '@/ui/tokens';
import { DefaultRateProblem } from './components/DefaultRateProblem';
import { RateAdvice } from './components/RateAdvice';
import { TaxRateRow } from './components/TaxRateRow';
import { TaxRateFormSheet } from './TaxRateFormSheet';
import { otherDefault } from './taxRateRules';
import { useTaxRatesPageState } from './useTaxRatesPageState';

/** A rate for editing it, "new" for adding one. */
type OpenSheet = TaxRate | 'new' | null;

export function TaxRatesListPage() {
  const { items, health, ...list } = useTaxRatesPageState();
  const isEditor = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // Null and "new" both end up as undefined here, so whether the sheet is shown must be asked of
  // `sheet`, not of `edited`.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  // Being undefined for readers is what takes away the header action, the empty state's button and
  // the press on each row: they all derive from it.
  const open = isEditor ? setSheet : undefined;
  const add = open && (() => open('new'));
  // Until the rates have arrived the list counts as empty, and its health would tell of a missing
  // default that may well exist.
  const isRead = !list.isLoading && !list.isError;
  return (
    <Screen
      header={
        <SubAppHeader
          title="Impuestos"
          description={list.summary}
          actions={add && <HeaderAction icon={Plus} label="Nueva tasa" primary onPress={add} />}
        />
      }
      contentStyle={styles.content}
      onRefresh={list.refetch}
      refreshing={list.isRefreshing}
    >
      {isEditor ? null : (
        <Callout
          title="Solo lectura"
          description="Tu rol no puede crear ni editar tasas de impuesto."
        />
      )}
      {isRead ? <DefaultRateProblem health={health} onOpen={open} /> : null}
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudieron cargar las tasas."
        onRetry={list.refetch}
        empty={items.length === 0}
        emptyLabel="Todavía no hay tasas de impuesto."
        emptyIcon={Percent}
        emptyAction={add && <Button title="Crear impuesto" fullWidth={false} onPress={add} />}
      >
        <View>
          {items.map((rate) => (
            <TaxRateRow key={rate.id} rate={rate} onPress={open && (() => open(rate))} />
          ))}
        </View>
        <RateAdvice health={health} />
      </StateView>
      {sheet ? (
        <TaxRateFormSheet
          key={edited?.id ?? 'new'}
          rate={edited}
          otherDefault={otherDefault(items, edited?.id)}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.lg },
});
