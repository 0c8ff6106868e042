/*
 * Shows one station as a card: its name, type, place and state, a summary of its filters, and a
 * folded part with the less common actions. Two independent conditions choose the buttons: an
 * active station can be displayed or shared, and a given onConfigure brings the ones that
 * configure, renew or delete. Sharing, renewing and deleting are left to the actions object that
 * the caller hands in, while the display is opened from here by route.
 */
import { router } from 'expo-router';
import MonitorUp from 'lucide-react-native/icons/monitor-up';
import { StyleSheet, View } from 'react-native';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { Badge, Button, Card, FormCollapsible, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { screenTypeLabel } from '../stationTypes';
import type { StationActions } from '../useStationActions';

type StationCardProps = {
  screen: KdsScreen;
  branchName: string;
  /**
   * Its pending flags are kept per kind of action, not per station: while one link is being
   * renewed, that button is disabled on each card that got the same object.
   */
  actions: StationActions;
  /** Missing for people who may not edit. */
  onConfigure?: () => void;
};

/**
 * The card checks no permission itself. Whoever renders it must leave onConfigure out for people
 * who may not edit, as that also hides renewing and deleting.
 */
export function StationCard({ screen, branchName, actions, onConfigure }: StationCardProps) {
  return (
    <Card style={styles.card}>
      <View style={styles.heading}>
        <View style={styles.texts}>
          <Text role="heading" style={styles.name}>
            {screen.name}
          </Text>
          <Text variant="caption" tone="muted">
            {`${screenTypeLabel(screen.type)} · ${branchName}`}
          </Text>
        </View>
        {screen.isActive ? (
          <Badge label="Activa" color={colors.accent} />
        ) : (
          <Badge label="Pausada" color={colors.textFaint} />
        )}
      </View>
      <Text variant="caption" tone="muted">
        {filterSummary(screen)}
      </Text>
      {onConfigure ? (
        <Button
          title="Configurar estación"
          accessibilityLabel={`Configurar estación ${screen.name}`}
          variant="secondary"
          onPress={onConfigure}
        />
      ) : null}
      <FormCollapsible icon={MonitorUp} title="Pantalla para clientes y más">
        <Text variant="caption" tone="muted">
          Muestra pedidos en preparación y listos para retirar. No es el tablero de trabajo del
          cocinero.
        </Text>
        {screen.isActive ? (
          <>
            <Button
              title="Mostrar a clientes en este equipo"
              variant="secondary"
              onPress={() => showDisplay(screen.id)}
            />
            <Button
              title="Compartir enlace para otra pantalla"
              variant="ghost"
              disabled={actions.isSharing}
              onPress={() => actions.share(screen)}
            />
          </>
        ) : null}
        {onConfigure ? (
          <>
            <Button
              title="Renovar enlace de acceso"
              variant="ghost"
              disabled={actions.isRenewing}
              onPress={() => actions.renew(screen)}
            />
            <Button
              title="Eliminar estación"
              variant="dangerText"
              disabled={actions.isRemoving}
              onPress={() => actions.remove(screen)}
            />
          </>
        ) : null}
      </FormCollapsible>
    </Card>
  );
}

/**
 * Only the id travels in the route. No link is requested for this, unlike for another screen,
 * which gets one through actions.share.
 */
const showDisplay = (screenId: string) =>
  router.push({ pathname: '/kds-display', params: { screenId } });

function filterSummary({ filterCategoryIds, filterDiningModes }: KdsScreen) {
  // Counts the stored ids, without looking up whether their categories still exist.
  const categories = filterCategoryIds.length
    ? `${filterCategoryIds.length} categorías`
    : 'Todos los productos';
  const modes = filterDiningModes.length
    ? `${filterDiningModes.length} modos de consumo`
    : 'Todos los modos de consumo';
  return `${categories} · ${modes}`;
}

/**
 * The texts take the width that is left in the row, so a long name wraps beside the badge.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: font.size.lg, fontWeight: font.weight.bold },
});
