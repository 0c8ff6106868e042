/*
 * Shows the demand forecast of one picked item, a row for each forecast entry with the quantity in
 * the item's unit. The query's state and the number of entries choose between loading, an error
 * with retry, an empty text and the rows. The parent owns the picked item, and a wish to change it
 * goes back through onBack.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { withUnit } from '@/core/text/quantity';
import { PickedItemBar } from '@/domain/stock/inventory/picker/PickedItemBar';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { pageState } from '@/shell/pages/pageQuery';
import { ListRow, RowSeparator, StateView } from '@/ui';
import { useDemandForecast } from '../forecastQueries';

type ItemForecastProps = { item: InventoryItem; onBack: () => void };

export function ItemForecast({ item, onBack }: ItemForecastProps) {
  // No branch is passed, so the figures are those of the whole business.
  const query = useDemandForecast(item.id);
  // Empty before the first answer and after a failed one too, which is why StateView also gets
  // loading and error.
  const days = query.data ?? [];
  const state = pageState(query);
  return (
    <>
      <PickedItemBar item={item} onChange={onBack} />
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel="No se pudo cargar el pronóstico."
        onRetry={() => void query.refetch()}
        empty={days.length === 0}
        emptyLabel="Sin pronóstico para este ingrediente."
      >
        <View>
          {days.map(({ id, forecastDate, forecastedQty, confidence }, index) => (
            <Fragment key={id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <ListRow
                // A date without a time is a midnight in UTC: the evening before in Chile.
                title={formatDate(forecastDate, undefined, 'UTC')}
                subtitle={`Confianza ${Math.round(Number(confidence) * 100)}%`}
                value={withUnit(forecastedQty, item.unit)}
              />
            </Fragment>
          ))}
        </View>
      </StateView>
    </>
  );
}
