/*
 * Shows either the forecast of one picked ingredient or the alerts with a picker below them. The
 * picked item is the only state that switches between the two, and its id also serves as the
 * page's `scrollResetKey`.
 */
import { useState } from 'react';
import { ItemPicker } from '@/domain/stock/inventory/picker/ItemPicker';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { pageState } from '@/shell/pages/pageQuery';
import { TitledGroup } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { DemandAlerts } from './components/DemandAlerts';
import { ItemForecast } from './components/ItemForecast';
import { useDemandAlerts } from './forecastQueries';

/** What will run out, and how much of an ingredient the next days need. */
export function ForecastPage() {
  const [item, setItem] = useState<InventoryItem | null>(null);
  // `DemandAlerts` calls the same hook for its rows. Here the result only feeds `order`, which
  // changes with the state or the number of alerts: "loading undefined" before any data, then a
  // text ending in the count.
  const alerts = useDemandAlerts();
  return (
    <PlainPage
      title="Pronóstico"
      description="Demanda y alertas de stock"
      scrollResetKey={item?.id ?? ''}
    >
      {item ? (
        <ItemForecast item={item} onBack={() => setItem(null)} />
      ) : (
        <>
          <DemandAlerts />
          <SettlingRows order={`${pageState(alerts)} ${alerts.data?.items.length}`}>
            <TitledGroup title="Pronóstico por ingrediente">
              <ItemPicker onPick={setItem} />
            </TitledGroup>
          </SettlingRows>
        </>
      )}
    </PlainPage>
  );
}
