/*
 * Asks which registered printer the connected device stands for, or registers it as a new one, and
 * warns about what that choice will change. The choice goes to the setup object, which judges it
 * anew on each render, so the notices below the list come and go with it. Consent travels back the
 * same way, through replace and confirmRoute. Nothing is written to the server from here; the save
 * at the end of the setup does that.
 */
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { Button, Callout, ChipGroup, ChoiceGroup, SwitchRow, Text } from '@/ui';
import { font } from '@/ui/tokens';
import { colsOf, ROLL_WIDTHS, rollValue } from '../../bluetooth/rollWidths';
import { NEW_DESTINATION } from '../judgeKitchenSetup';
import { placesOfOthers } from '../kitchenSetupRules';
import type { KitchenPrinterSetup } from '../useKitchenPrinterSetup';

export function DestinationStep({ setup }: { setup: KitchenPrinterSetup }) {
  return (
    <>
      <Text style={{ fontWeight: font.weight.bold }}>{setup.device?.name}</Text>
      <DestinationChoice setup={setup} />
    </>
  );
}

function DestinationChoice({ setup }: { setup: KitchenPrinterSetup }) {
  const { destinationId, options, kitchenPrinterId } = setup;
  // Loading and failure are handled before the choices, so a failed query hides the list even if
  // older data is still at hand. Choosing from an outdated list could move a destination by
  // mistake.
  if (setup.isLoading) return <Text tone="muted">Cargando la configuración de tu sucursal…</Text>;
  if (setup.isError) {
    return (
      <Callout
        variant="warning"
        title="No pudimos cargar la configuración"
        description="Necesitamos la lista actual para no cambiar un destino por error."
        action={{ label: 'Reintentar', onPress: setup.reload }}
      />
    );
  }
  // With loading and errors out of the way, this is the case of no current branch or no permission
  // to edit printers.
  if (!setup.isReady) return null;
  // NEW_DESTINATION sits in destinationId where a printer's id would be, so the list and the
  // button below share one value and choosing either undoes the other.
  const isNew = destinationId === NEW_DESTINATION;
  return (
    <>
      <Text tone="muted">
        ¿Cuál de tus impresoras es esta? Revisa el nombre y lo que recibe antes de elegir.
      </Text>
      {options.length > 0 ? (
        <ChoiceGroup
          value={destinationId}
          options={options.map((printer) => ({
            value: printer.id,
            label: `${printer.name} · ${ticketsOf(printer, kitchenPrinterId)}`,
          }))}
          onChange={setup.chooseDestination}
        />
      ) : null}
      <Button
        title="Registrar como una nueva impresora de comandas"
        variant={isNew ? 'primary' : 'secondary'}
        aria-pressed={isNew}
        disabled={!setup.canRoute}
        onPress={() => setup.chooseDestination(NEW_DESTINATION)}
      />
      {isNew ? <RollWidth setup={setup} /> : null}
      {setup.hasConflict ? (
        <Callout
          variant="warning"
          title="Ya está asociada a otra impresora de este teléfono"
          description="Revisa las conexiones en configuración avanzada. No reemplazaremos esa asociación automáticamente."
          action={{ label: 'Reemplazar', onPress: setup.replace }}
        />
      ) : null}
      {setup.replaced.length > 0 ? <Replacement setup={setup} /> : null}
      {setup.givenUp ? (
        <Callout
          variant="warning"
          title={`Esta impresora recibe ahora las comandas de ${setup.givenUp.name}`}
          description="Al guardar, las que manden otros equipos dejarán de salir por esta."
        />
      ) : null}
      {isNew ? <DishesElsewhere setup={setup} /> : null}
      {setup.isChosen && setup.isRouteRequired ? <RouteChange setup={setup} /> : null}
      {/* Above them, it would push the notices out of sight on a phone. */}
      {setup.destination ? <RollWidth setup={setup} /> : null}
    </>
  );
}

/**
 * The setup keeps the width as a number of columns, and rollValue and colsOf translate it to the
 * chip's value and back. setCols also applies UNPROVEN, so a width corrected after the test calls
 * for another print.
 */
const RollWidth = ({ setup }: { setup: KitchenPrinterSetup }) => (
  <ChipGroup
    label="Ancho del rollo"
    value={rollValue(setup.cols)}
    options={ROLL_WIDTHS}
    onChange={(width) => setup.setCols(colsOf(width))}
  />
);

/**
 * Only announces the replacement; the save is what makes the printers in `replaced` give up the
 * kitchen. Receipts do not move with it, so the text adds a sentence when one of them is also the
 * receipt printer.
 */
function Replacement({ setup }: { setup: KitchenPrinterSetup }) {
  const { receiptId } = useThermalPrinters();
  const hasReceipts = setup.replaced.some(({ deviceId }) => deviceId === receiptId);
  return (
    <Callout
      role="alert"
      title="Esta impresora reemplazará a la anterior"
      description={`Al guardar, las comandas de ${setup.destination?.name} saldrán por esta.${
        hasReceipts
          ? ' Los comprobantes siguen en la anterior: si ya no funciona, cámbialo en configuración avanzada.'
          : ''
      }`}
    />
  );
}

/** Whoever registers a new printer in place of a dead one would wait for these in vain. */
function DishesElsewhere({ setup }: { setup: KitchenPrinterSetup }) {
  const { device, pairedHere, printers, categories } = setup;
  // Maps each station to the name of the printer that serves it. With BARRA at "Barra 1" and
  // POSTRES at "Caja", the text reads "Los de BARRA, en Barra 1; los de POSTRES, en Caja."
  const elsewhere = placesOfOthers(device, pairedHere, printers.data ?? [], categories.data);
  if (elsewhere.size === 0) return null;
  const places = [...elsewhere].map(([station, name]) => `${station}, en ${name}`);
  // The map holds names and not ids, so the options are matched by name. A match means that the
  // other printer can be picked in the list above; otherwise the text points to the advanced
  // settings.
  const canReplace = setup.options.some(({ name }) => [...elsewhere.values()].includes(name));
  return (
    <Callout
      variant="warning"
      title="Hay platos que siguen saliendo en otra impresora"
      description={`Los de ${places.join('; los de ')}. ${
        canReplace
          ? 'Si esta reemplaza a otra, elige esa en la lista.'
          : 'Si esta la reemplaza, quita la otra en configuración avanzada.'
      }`}
    />
  );
}

/**
 * Asks for consent before the save changes the branch's default kitchen printer. People without
 * canRoute get an explanation in place of the switch, so they cannot confirm from here.
 * kitchenPrinterName is missing when the branch has chosen no printer or an inactive one, and the
 * second description covers both cases.
 */
function RouteChange({ setup }: { setup: KitchenPrinterSetup }) {
  const { kitchenPrinterName } = setup;
  return (
    <>
      <Callout
        variant="warning"
        title="Cambiará el destino de comandas de la sucursal"
        description={
          kitchenPrinterName
            ? `Actualmente van a ${kitchenPrinterName}. Al guardar, las comandas sin estación propia irán a esta impresora. El cambio afecta a todos los equipos.`
            : 'Esta será la impresora de las comandas sin estación propia. El cambio afecta a todos los equipos de la sucursal.'
        }
      />
      {setup.canRoute ? (
        <SwitchRow
          label="Confirmo este cambio para la sucursal"
          value={setup.isRouteConfirmed}
          onValueChange={setup.confirmRoute}
        />
      ) : (
        <Text tone="muted">
          Un administrador con permiso de configuración de sucursal debe confirmar este cambio.
        </Text>
      )}
    </>
  );
}

/**
 * A printer's own station comes before its role as the branch's default, and a blank station
 * counts as none. " Barra " gives "Barra"; no station gives "Comandas de cocina" if the id is
 * kitchenPrinterId, and "Sin destino" if not.
 */
const ticketsOf = ({ id, printStation }: BackendPrinter, kitchenPrinterId: string | null) =>
  printStation?.trim() || (id === kitchenPrinterId ? 'Comandas de cocina' : 'Sin destino');
