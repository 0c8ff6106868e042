import { type Href, router } from 'expo-router';
import Lock from 'lucide-react-native/icons/lock';
import { Fragment } from 'react';
import { View } from 'react-native';
import { IconRow, RowSeparator, StateView, Text } from '@/ui';
import { useInventorySections } from './useInventorySections';

/** The way to everything else in the inventory. */
export function InventorySections({ isAlone }: { isAlone: boolean }) {
  const groups = useInventorySections();
  if (groups.length === 0 && isAlone) {
    return (
      <StateView
        empty
        emptyLabel="Tu rol no tiene acceso a ninguna sección de Inventario."
        emptyIcon={Lock}
      />
    );
  }
  return groups.map(({ title, links }) => (
    <View key={title}>
      <Text variant="label" tone="muted" role="heading">
        {title}
      </Text>
      {links.map(({ label, hint, to, icon, tone }, index) => (
        <Fragment key={to}>
          {index > 0 ? <RowSeparator /> : null}
          <IconRow
            icon={icon}
            tone={tone}
            title={label}
            subtitle={hint}
            accessibilityHint="Abre la sección"
            onPress={() => router.push(to as Href)}
          />
        </Fragment>
      ))}
    </View>
  ));
}
