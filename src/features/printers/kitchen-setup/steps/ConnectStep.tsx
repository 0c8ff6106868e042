/*
 * Shows the printers that can be chosen and the button that searches for more. It keeps no state
 * of its own: a tap goes to chooseDevice or scan, and the setup object brings back the new list or
 * selection on the next render. Choosing a printer here only selects it; connecting to it is a
 * separate operation of the setup.
 */
import { ActivityIndicator } from 'react-native';
import { Button, ChoiceGroup, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import type { KitchenPrinterSetup } from '../useKitchenPrinterSetup';

export function ConnectStep({ setup }: { setup: KitchenPrinterSetup }) {
  // `devices` holds the paired printers as well as the ones just found, so the list can be filled
  // before any search.
  const { devices, device, isBusy, isScanning } = setup;
  return (
    <>
      <Text tone="muted">
        Si está conectada a otro teléfono, desconéctala allí antes de continuar.
      </Text>
      {devices.length > 0 ? (
        <ChoiceGroup
          value={device?.deviceId}
          options={devices.map(({ deviceId, name }) => ({
            value: deviceId,
            label: deviceId === device?.deviceId ? `${name} · Seleccionada` : name,
          }))}
          disabled={isBusy}
          onChange={setup.chooseDevice}
        />
      ) : null}
      <Button
        title={isScanning ? 'Buscando impresoras cercanas…' : 'Buscar impresora Bluetooth'}
        variant="secondary"
        size="md"
        leading={isScanning ? <ActivityIndicator color={colors.textFaint} /> : null}
        disabled={isBusy || !setup.canEdit}
        onPress={setup.scan}
      />
      {devices.length === 0 ? (
        <Text tone="muted">
          Las impresoras encontradas aparecerán aquí. Comprueba que tengan Bluetooth encendido.
        </Text>
      ) : null}
    </>
  );
}
