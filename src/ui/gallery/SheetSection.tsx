/*
 * Renders demo groups for what appears over a page (sheets, toasts and dialogs), followed by a
 * segmented choice, step indicators and the sharing of an image. In the first three groups,
 * buttons in a wrapping row trigger the samples. Sheets are declarative: one state value names the
 * open sheet, and the sheets ask to be closed through a callback. Toasts and dialogs are
 * imperative calls made from press handlers, and a dialog's answer comes back through a promise or
 * a confirm callback.
 */
import Package from 'lucide-react-native/icons/package';
import Settings2 from 'lucide-react-native/icons/settings-2';
import Tag from 'lucide-react-native/icons/tag';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { Circle, Rect, Svg } from 'react-native-svg';
import { addToast } from '@/core/notices/addToast';
import {
  BottomSheet,
  Button,
  clearToasts,
  confirmDestructive,
  FormCollapsible,
  FormFooter,
  FormSection,
  FormSheet,
  NavCard,
  PosBottomSheet,
  ScanCameraSheet,
  Segmented,
  SheetBackPill,
  SheetFooter,
  SheetScroll,
  StepIndicator,
  showDialog,
  Text,
  TextField,
  useSvgPngShare,
} from '@/ui';
import { colors, space } from '../tokens';
import { Group } from './Group';

/**
 * Used by LongSheet and by Choice, each with its own state starting at 'day', so picking a period
 * in one does not change the other. The last label is long enough to put pressure on the width of
 * the segments.
 */
const PERIODS = [
  { value: 'day', label: 'Hoy' },
  { value: 'week', label: 'Semana' },
  { value: 'month', label: 'Mes completo con un nombre largo' },
];
/**
 * Forty names, "Producto 1" to "Producto 40"; the index starts at zero, hence the + 1. The number
 * makes each name unique, which lets the lists use it as a key. LongSheet shows them all and
 * FullForm only the first twelve.
 */
const PRODUCTS = Array.from({ length: 40 }, (_, index) => `Producto ${index + 1}`);

export function SheetSection() {
  return (
    <View style={{ gap: space.xxl }}>
      <Sheets />
      <Toasts />
      <Dialogs />
      <Choice />
      <Steps />
      <Sharing />
    </View>
  );
}

/**
 * A Group whose children flow in a wrapping row. Callers also place their sheets and result text
 * among the buttons, so whatever is passed becomes an item of that row.
 */
function Openers({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Group title={title}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.md }}>{children}</View>
    </Group>
  );
}

/**
 * Fixes the look of the trigger buttons. Without fullWidth={false}, a button could not be counted
 * on to share the row with its neighbours.
 */
function Opener({ title, onPress }: { title: string; onPress: () => void }) {
  return <Button title={title} variant="secondary" size="md" fullWidth={false} onPress={onPress} />;
}

/**
 * One name per sheet in Sheets. A new sheet needs a name here, an Opener that sets it and an
 * element that compares against it.
 */
type SheetKind = 'short' | 'long' | 'form' | 'fullForm' | 'stubborn' | 'scanner';

/**
 * Most sheets stay mounted and are told whether they are visible, but the product form is mounted
 * only while open, so its uncontrolled fields start afresh each time. The sheet with unsaved
 * changes answers a close request with a question: its visibility depends on open, so it stays
 * until the confirmation calls close.
 */
function Sheets() {
  // A single value instead of one flag per sheet, so no two of them can be open at once. Null
  // means that all are closed.
  const [open, setOpen] = useState<SheetKind | null>(null);
  const close = () => setOpen(null);
  return (
    <Openers title="Hojas">
      <Opener title="Hoja corta" onPress={() => setOpen('short')} />
      <Opener title="Hoja larga" onPress={() => setOpen('long')} />
      <Opener title="Formulario" onPress={() => setOpen('form')} />
      <Opener title="Formulario completo" onPress={() => setOpen('fullForm')} />
      <Opener title="Hoja con cambios sin guardar" onPress={() => setOpen('stubborn')} />
      <Opener title="Escáner" onPress={() => setOpen('scanner')} />
      <PosBottomSheet
        visible={open === 'short'}
        onClose={close}
        title="Cobrar mesa 4"
        description="2 cuentas en un solo pago"
        figure="$35.600"
      >
        <Text tone="muted">Quedan 2 productos por enviar a cocina.</Text>
        <Button title="Enviar y cobrar" onPress={close} />
      </PosBottomSheet>
      <LongSheet visible={open === 'long'} onClose={close} />
      {open === 'form' ? <ProductForm onClose={close} /> : null}
      <FullForm visible={open === 'fullForm'} onClose={close} />
      <PosBottomSheet
        visible={open === 'stubborn'}
        onClose={() =>
          confirmDestructive({
            title: 'Descartar cambios',
            message: 'Lo que escribiste en esta hoja se pierde.',
            confirmLabel: 'Descartar',
            onConfirm: close,
          })
        }
        title="Nota del pedido"
      >
        <TextField label="Nota" defaultValue="Sin cebolla" />
      </PosBottomSheet>
      <ScanCameraSheet
        visible={open === 'scanner'}
        onClose={close}
        onScan={async (code) => {
          // The scanned code goes into the description, so the reader can see what the camera
          // picked up.
          addToast({
            title: 'Ningún producto tiene ese código',
            description: code,
            color: 'warning',
          });
          // Each code gets the same negative answer. The open state is not touched, so this
          // handler leaves the scanner showing and another code can be tried.
          return false;
        }}
      />
    </Openers>
  );
}

/**
 * Contract for sheets whose visibility belongs to the parent: they cannot hide themselves, only
 * call onClose and wait for visible to change.
 */
type OwnedSheet = { visible: boolean; onClose: () => void };

/**
 * A long scrolling list with a second sheet on top. The footer sits outside SheetScroll, so its
 * button does not scroll away with the forty products. The nested sheet is handed over through the
 * sheets prop instead of being placed among the content.
 */
function LongSheet({ visible, onClose }: OwnedSheet) {
  // The component stays mounted while the sheet is hidden, so the chosen period is still there
  // when it opens again.
  const [period, setPeriod] = useState('day');
  const [isNestedOpen, setNestedOpen] = useState(false);
  // Closing the lower sheet takes the upper one with it.
  const closeAll = () => {
    // Needed because this state survives closing: if it stayed true, the next opening of the long
    // sheet would bring up the nested one as well.
    setNestedOpen(false);
    onClose();
  };
  return (
    <BottomSheet
      visible={visible}
      onClose={closeAll}
      title="Elegí un producto"
      description="Los más vendidos de esta sucursal en el período elegido, del primero al último"
      headerAccessory={
        <View style={{ paddingHorizontal: space.lg }}>
          <Segmented value={period} options={PERIODS} onChange={setPeriod} label="Período" />
        </View>
      }
      sheets={
        <PosBottomSheet
          visible={isNestedOpen}
          onClose={() => setNestedOpen(false)}
          title="Hoja sobre otra hoja"
        >
          <Text tone="muted">La de abajo espera.</Text>
          <Button title="Listo" onPress={() => setNestedOpen(false)} />
        </PosBottomSheet>
      }
    >
      <SheetScroll contentContainerStyle={{ padding: space.lg, gap: space.lg }}>
        {PRODUCTS.map((name) => (
          <Text key={name}>{name}</Text>
        ))}
      </SheetScroll>
      <View style={{ paddingHorizontal: space.lg }}>
        <SheetFooter>
          <Button title="Abrir otra encima" onPress={() => setNestedOpen(true)} />
        </SheetFooter>
      </View>
    </BottomSheet>
  );
}

/**
 * Takes no visible prop, because being mounted is what opens it; Sheets removes it from the tree
 * to close it. The second field carries a fixed error, so the error state shows from the start.
 */
function ProductForm({ onClose }: { onClose: () => void }) {
  return (
    <FormSheet
      title="Nuevo producto"
      description="Aparece al instante en la caja"
      onClose={onClose}
    >
      <FormSection icon={Package} title="Datos">
        <TextField label="Nombre" placeholder="Completo italiano" />
        <TextField label="Código" error="Ya lo usa otro producto." defaultValue="7801234" />
      </FormSection>
      <FormSection icon={Tag} title="Etiquetas" />
      <FormCollapsible icon={Settings2} title="Más opciones">
        <TextField label="Comentario" />
      </FormCollapsible>
      <Button
        title="Guardar"
        onPress={() => {
          // The fields are neither read nor checked; the notice appears on each press, even with
          // the name left blank.
          addToast({ title: 'Producto guardado', color: 'success' });
          // Makes the parent unmount the form, and whatever was typed goes with it.
          onClose();
        }}
      />
    </FormSheet>
  );
}

/**
 * The sheet's own close, the back pill, cancel and submit all end in the same onClose, so saving
 * and leaving have an equal effect here. The fields are uncontrolled and their text is not
 * collected.
 */
function FullForm({ visible, onClose }: OwnedSheet) {
  return (
    <FormSheet
      visible={visible}
      onClose={onClose}
      title="Receta"
      headerLeft={<SheetBackPill label="Volver a los productos" onPress={onClose} />}
      fullScreen
      footer={
        <FormFooter
          submitLabel="Guardar receta"
          onSubmit={onClose}
          cancelLabel="Cancelar"
          onCancel={onClose}
        />
      }
    >
      {PRODUCTS.slice(0, 12).map((name) => (
        <TextField key={name} label={name} placeholder="0" />
      ))}
    </FormSheet>
  );
}

/**
 * Each button but the last sends one combination of toast options: title alone with a colour, a
 * dedupeKey without a colour, a description, an action with a timeout of 0, and texts long enough
 * to wrap. The actions do nothing when pressed. The last button clears the toasts.
 */
function Toasts() {
  return (
    <Openers title="Avisos">
      <Opener
        title="Éxito"
        onPress={() => addToast({ title: 'Venta cobrada', color: 'success' })}
      />
      <Opener
        title="Información"
        onPress={() => addToast({ title: '3 pedidos en línea', dedupeKey: 'orders' })}
      />
      <Opener
        title="Advertencia"
        onPress={() =>
          addToast({
            title: 'Queda poco papel en la impresora de la barra',
            description: 'Cambiá el rollo antes del cierre para no perder el comprobante.',
            color: 'warning',
          })
        }
      />
      <Opener
        title="Error con acción"
        onPress={() =>
          addToast({
            title: 'No hay una caja abierta',
            description: 'Abrí la caja para poder cobrar.',
            color: 'danger',
            timeout: 0,
            action: { label: 'Abrir caja', onPress: () => undefined },
          })
        }
      />
      <Opener
        title="Texto largo"
        onPress={() =>
          addToast({
            title: 'No se pudo anular la venta porque la cocina ya empezó a preparar el pedido',
            description:
              'Pedile a un encargado que la anule desde el detalle del pedido, o esperá a que la cocina lo termine y después registrá la devolución en la caja de esta sucursal.',
            color: 'danger',
            action: { label: 'Ver el pedido', onPress: () => undefined },
          })
        }
      />
      <Opener title="Quitar todos" onPress={clearToasts} />
    </Openers>
  );
}

function Dialogs() {
  // The latest outcome, printed after the buttons. Only the delete and the age samples write to
  // it; the other two discard their result.
  const [answer, setAnswer] = useState('');
  // Waits for the dialog and turns its answer into text. It returns a promise, so the press
  // handler marks it with void to show that nobody awaits it.
  const ask = async () => {
    const isAdult = await showDialog({
      title: '¿El cliente es mayor de 18 años?',
      message: 'Verificá la edad con un documento antes de vender alcohol o tabaco.',
      confirmLabel: 'Sí, verificado',
      cancelLabel: 'Cancelar',
    });
    // A falsy answer counts as cancelled, so only an explicit yes is shown as verified.
    setAnswer(isAdult ? 'Verificado' : 'Cancelado');
  };
  return (
    <Openers title="Diálogos">
      <Opener
        title="Eliminar"
        onPress={() =>
          confirmDestructive({
            title: 'Eliminar rol',
            message: 'Las personas que lo tienen pierden sus permisos.',
            confirmLabel: 'Eliminar',
            // Runs on confirmation only. No handler is given for backing out, so after a cancel
            // the text keeps the previous answer.
            onConfirm: () => setAnswer('Eliminado'),
          })
        }
      />
      <Opener title="Preguntar" onPress={() => void ask()} />
      <Opener
        title="Informar"
        onPress={() =>
          void showDialog({
            title: 'No se guardó el cambio',
            message: 'El interruptor volvió a su estado anterior. Intenta nuevamente.',
            confirmLabel: 'Entendido',
          })
        }
      />
      <Opener
        title="Texto largo"
        onPress={() =>
          void showDialog({
            title: 'La venta tiene productos que la cocina ya empezó a preparar',
            message:
              'Si la anulás ahora, la cocina recibe un aviso y los ingredientes quedan como merma. El dinero cobrado vuelve al cliente por el mismo medio de pago, lo que puede tardar hasta diez días hábiles.',
            confirmLabel: 'Anular y devolver $124.980',
            cancelLabel: 'Volver a la venta',
            isDestructive: true,
          })
        }
      />
      <Text tone="muted" style={{ alignSelf: 'center' }}>
        {answer}
      </Text>
    </Openers>
  );
}

/**
 * Builds its own label with the same variant and tone as Group, and controls the segments from
 * local state.
 */
function Choice() {
  const [period, setPeriod] = useState('day');
  return (
    <View style={{ gap: space.md }}>
      <Text variant="label" tone="muted">
        Opción única
      </Text>
      <Segmented value={period} options={PERIODS} onChange={setPeriod} label="Período" />
    </View>
  );
}

/**
 * The order is the order of the steps, and currentIndex points into this array. Only the last
 * entry has an icon, so the indicators receive steps both with and without one.
 */
const STEPS = [
  { id: 'data', label: 'Datos' },
  { id: 'price', label: 'Precio' },
  { id: 'stock', label: 'Inventario y bodegas' },
  { id: 'photo', label: 'Foto', icon: Tag },
];

/**
 * Two indicators follow one index. The first can change it through onGoTo; the second gets no
 * handler and only reflects it. The card moves one step forward and wraps around: from 2 it goes
 * to 3, and then (3 + 1) % 4 brings it back to 0.
 */
function Steps() {
  // Counted from zero, so 2 starts on the third step, with two steps before it and one after.
  const [current, setCurrent] = useState(2);
  return (
    <View style={{ gap: space.lg }}>
      <Text variant="label" tone="muted">
        Pasos
      </Text>
      <StepIndicator steps={STEPS} currentIndex={current} onGoTo={setCurrent} />
      <StepIndicator steps={STEPS} currentIndex={current} labels="current" compact />
      <NavCard
        icon={Settings2}
        title="Impresoras"
        description="Dónde sale cada comanda y cada comprobante"
        onPress={() => setCurrent((current + 1) % STEPS.length)}
      />
    </View>
  );
}

/**
 * The hook supplies the ref, the share function and its progress. The ref has to sit on the Svg
 * that is to be shared, so the drawing must be mounted when the button is pressed. While isSharing
 * is true the button shows as loading, and an error text, if there is one, appears below it. The
 * viewBox matches the width and height, so one drawing unit equals one layout unit.
 */
function Sharing() {
  const { svgRef, share, isSharing, error } = useSvgPngShare('La tarjeta');
  return (
    <View style={{ gap: space.md, alignItems: 'flex-start' }}>
      <Text variant="label" tone="muted">
        Compartir una imagen
      </Text>
      <Svg ref={svgRef} width={160} height={90} viewBox="0 0 160 90">
        <Rect width={160} height={90} rx={12} fill={colors.surfaceAlt} />
        <Circle cx={40} cy={45} r={20} fill={colors.accent} />
      </Svg>
      <Button
        title="Compartir o guardar"
        size="md"
        fullWidth={false}
        style={{ alignSelf: 'flex-start' }}
        loading={isSharing}
        onPress={() => void share({ fileName: 'tarjeta.png', dialogTitle: 'Compartir tarjeta' })}
      />
      {error ? (
        <Text variant="caption" tone="danger">
          {error}
        </Text>
      ) : null}
    </View>
  );
}
