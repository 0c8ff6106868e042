// A list as the screens have it: ?rows=1000
import { AppRegistry } from 'react-native';
import { ListRow } from '@/ui';
import { VirtualList } from '@/ui/list/VirtualList';

/**
 * Without ?rows the parameter is null, which Number turns into 0, and the list is empty.
 */
const count = Number(new URLSearchParams(location.search).get('rows'));
/**
 * The names serve as keys too, so each must differ; the number at the end sees to that.
 */
const products = Array.from({ length: count }, (_, index) => `Producto ${index + 1}`);

function ListPage() {
  return (
    <VirtualList
      data={products}
      keyExtractor={(name) => name}
      renderItem={({ item }) => (
        <ListRow title={item} subtitle="Cafetería" value="$2.800" onPress={() => undefined} />
      )}
    />
  );
}

AppRegistry.registerComponent('page', () => ListPage);
AppRegistry.runApplication('page', { rootTag: document.getElementById('root') });
