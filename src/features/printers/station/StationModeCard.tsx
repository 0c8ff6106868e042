/*
 * Shows whether this device prints on its own and lets the user switch that on or off.
 * useStationCard supplies the state and the headline, and the switch writes straight to
 * setStationModeEnabled, so the card holds no state of its own. Below the switch come the live
 * activity, the warnings about routes, linked printer and native build, and the shortcut to the
 * battery settings, each under its own condition, so several can show at once. Where
 * foregroundService or batterySettings is falsy on a platform, what depends on it drops out, and
 * the missing service brings up a warning instead.
 */
import BatteryCharging from 'lucide-react-native/icons/battery-charging';
import Printer from 'lucide-react-native/icons/printer';
import { StyleSheet, View } from 'react-native';
import { batterySettings } from '@/platform/batterySettings';
import { foregroundService } from '@/platform/foregroundService';
import { setStationModeEnabled } from '@/printing/station/stationMode';
import { Callout, Card, IconTile, ListRow, RowIcon, SwitchRow, Text } from '@/ui';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { StationActivity } from './StationActivity';
import { useStationCard } from './useStationCard';

/** Makes this device print for the others, and tells whether it does. */
export function StationModeCard() {
  // isOn and isReady vary independently. With isOn true and isReady false the switch stays usable,
  // because it is disabled just when both are false: a station that has lost its printer can still
  // be turned off, but one that is not set up cannot be turned on.
  const { isOn, isReady, hasPrinter, routeWarning, headline } = useStationCard();
  // The icon follows isOn alone, while the card's green border also needs isReady. A station that
  // is on but incomplete therefore has a green icon in a plain card.
  const tone = isOn ? colors.success : colors.textMuted;
  return (
    <View style={styles.section}>
      <Text variant="label" tone="muted" role="heading">
        Impresión automática de este teléfono
      </Text>
      <Card style={[styles.card, isOn && isReady && styles.active]}>
        <View style={styles.head}>
          <IconTile icon={Printer} tint={tone} />
          <View style={styles.texts}>
            <Text aria-live="polite" style={styles.headline}>
              {headline}
            </Text>
            <Text variant="caption" tone="muted">
              {isOn
                ? 'Recibe los trabajos de las impresoras vinculadas a este teléfono.'
                : 'Activalo en el equipo fijo del mostrador.'}
            </Text>
          </View>
        </View>
        <SwitchRow
          label="Imprimir automáticamente en este teléfono"
          hint="Dejalo apagado en tu celular personal: consume batería todo el turno."
          value={isOn}
          disabled={!isReady && !isOn}
          onValueChange={setStationModeEnabled}
        />
        {isOn && <StationActivity />}
        {isOn && foregroundService && (
          <Text variant="caption" tone="muted">
            Si el equipo se reinicia, por ejemplo tras un corte de luz, abrí Kova para que siga
            imprimiendo.
          </Text>
        )}
        {routeWarning && (
          <Callout
            variant="warning"
            title="Las impresiones no van a llegar acá"
            description={routeWarning}
          />
        )}
        {!hasPrinter && (
          <Callout
            variant="warning"
            title="Falta asociar una impresora a este teléfono."
            description="Vuelve a «Configurar impresora de comandas» para conectar, confirmar el destino y hacer la prueba."
          />
        )}
        {!foregroundService && (
          <Callout
            variant="warning"
            title="Para imprimir en segundo plano se necesita la app nativa"
            description="Sin el build nativo, el modo solo imprime mientras la app esté en pantalla."
          />
        )}
        {isOn && batterySettings && (
          <ListRow
            title="Quitar la optimización de batería"
            accessibilityLabel="Quitar la optimización de batería"
            leading={<RowIcon icon={BatteryCharging} />}
            value="Abrir"
            onPress={() => void batterySettings?.open()}
          />
        )}
      </Card>
    </View>
  );
}

/**
 * The active style comes after card in the style array, so its border colour wins. The border
 * width stays with card in both states, which keeps the content from shifting when the station
 * turns on.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  card: { gap: space.md, borderWidth: 1, borderColor: colors.border },
  active: {
    borderColor: withAlpha(colors.success, 0.35),
    backgroundColor: withAlpha(colors.success, 0.07),
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, gap: 2 },
  headline: { fontWeight: font.weight.bold },
});
