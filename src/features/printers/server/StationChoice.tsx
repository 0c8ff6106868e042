/*
 * Offers the stations found in the catalogue's categories as chips, with "Sin estación" first and
 * the current choice kept among them. The value lives in the parent: a tap only calls `onChange`.
 * If the categories fail to load, a warning with a retry takes the place of the help text.
 */
import { StyleSheet, View } from 'react-native';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { Callout, ChipGroup, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { stationOptions } from './stationOptions';

/** Empty without one. */
type StationChoiceProps = { station: string; onChange: (station: string) => void };

/**
 * Saving with this one chosen sends null as the station, through usePrinterForm.
 */
const NO_STATION = { value: '', label: 'Sin estación' };

/** The kitchen station whose tickets a registered printer receives. */
export function StationChoice({ station, onChange }: StationChoiceProps) {
  // While loading or after a failure there are no categories, so only "Sin estación" and the
  // current station can be picked. `isLoadingError` is about the first load: a failed refresh
  // keeps the list already loaded and shows no warning.
  const { data: categories = [], isLoadingError, refetch } = useAllCategories();
  return (
    <View style={styles.group}>
      <ChipGroup
        label="Estación"
        layout="horizontal"
        value={station}
        options={[NO_STATION, ...stationOptions(categories, station)]}
        onChange={onChange}
      />
      {isLoadingError ? (
        <Callout
          variant="warning"
          title="No se pudieron cargar las estaciones"
          description="La lista sale de las categorías del catálogo. Hasta que cargue sólo podés elegir la actual, y guardar así puede dejar la impresora sin recibir ninguna comanda."
          action={{ label: 'Reintentar', onPress: () => void refetch() }}
        />
      ) : (
        <Text variant="caption" tone="muted">
          Recibe las comandas de las categorías con esta misma estación. Sin estación, solo imprime
          si la elegís en Ajustes de sucursal.
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ group: { gap: space.sm } });
