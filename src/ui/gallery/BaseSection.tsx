/*
 * Shows the basic building blocks of the interface with sample content, so that their variants and
 * edge cases can be seen side by side. BaseSection stacks seven groups, and each of them draws one
 * family of components inside a titled Group. The data is fixed and most presses do nothing.
 * Fields and Stats hold state of their own, so typing or choosing there does not draw the other
 * groups again.
 */
import Bell from 'lucide-react-native/icons/bell';
import Clock from 'lucide-react-native/icons/clock';
import MapPin from 'lucide-react-native/icons/map-pin';
import PackageOpen from 'lucide-react-native/icons/package-open';
import Plus from 'lucide-react-native/icons/plus';
import Receipt from 'lucide-react-native/icons/receipt';
import Search from 'lucide-react-native/icons/search';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Wallet from 'lucide-react-native/icons/wallet';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import {
  ActionGroups,
  AnimatedListItem,
  Badge,
  Button,
  Callout,
  Card,
  ContactRow,
  DetailCard,
  DetailRow,
  DetailSkeleton,
  FormSkeleton,
  HeaderAction,
  IconRow,
  ListRow,
  MoneyTextField,
  NotificationDot,
  PersonAvatar,
  ProductCardShell,
  ProductMonogram,
  ProductPriceTag,
  RowIcon,
  RowSeparator,
  ScreenHeader,
  Sparkline,
  StateView,
  StatGrid,
  StatStrip,
  StatTile,
  Text,
  TextField,
  tabularNums,
} from '@/ui';
import { colors, font, space } from '../tokens';
import { Group } from './Group';

/**
 * Long enough to test how a name wraps or is cut. It stands in a list row and on a product card,
 * next to short names for comparison.
 */
const LONG_NAME = 'Completo italiano gigante con palta, tomate y mayonesa de la casa';
/**
 * Twelve points, to agree with the label of the chart that speaks of twelve hours. They rise and
 * fall, so the line has both peaks and dips.
 */
const SALES = [12, 18, 9, 22, 31, 28, 44, 39, 52, 47, 61, 58];
/**
 * Fills the handlers of samples that should look pressable but lead nowhere. One shared function
 * also keeps the same identity on every render.
 */
const ignore = () => undefined;

/**
 * The order here is the order on screen. A new group needs its own function and a place in this
 * list; the gap between groups is set here and not by them.
 */
export function BaseSection() {
  return (
    <View style={{ gap: space.xxl }}>
      <Texts />
      <Buttons />
      <Fields />
      <Stats />
      <Cards />
      <Products />
      <States />
    </View>
  );
}

/**
 * Puts small samples next to each other and lets them wrap on a narrow screen. Buttons placed in
 * it pass `fullWidth={false}`, so that they ask for no more than their own width.
 */
function Row({ children }: { children: ReactNode }) {
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.md }}>
      {children}
    </View>
  );
}

/**
 * Goes through the text variants first and the tones after them. The two samples with a weight of
 * their own show that a style can override the variant, and the amount adds digits of equal width.
 * The last text multiplies its size by 1.8 to imitate large system letters without touching the
 * setting, and is held to two lines to show where it would be cut.
 */
function Texts() {
  return (
    <Group title="Textos">
      <ScreenHeader
        title="Configuración de impresoras"
        subtitle="Sucursal Providencia, segundo piso"
        right={<Badge label="2 en línea" color={colors.success} />}
      />
      <Text variant="title">Caja abierta</Text>
      <Text variant="heading">Ventas de hoy</Text>
      <Text variant="subtitle">Mesa 12, terraza</Text>
      <Text>La orden se envió a cocina.</Text>
      <Text variant="caption" tone="muted">
        Hace 4 minutos
      </Text>
      <Row>
        <Text tone="accent">Elegido</Text>
        <Text tone="success">Pagado</Text>
        <Text tone="danger">Anulado</Text>
        <Text tone="faint">Sin datos</Text>
        <Text style={{ fontWeight: '500' }}>Mediano</Text>
        <Text style={[tabularNums, { fontWeight: font.weight.black }]}>$1.111.890</Text>
      </Row>
      <Text numberOfLines={2} style={{ fontSize: font.size.md * 1.8 }}>
        Con el tamaño de letra más grande del sistema, el texto sigue entrando.
      </Text>
    </Group>
  );
}

/**
 * The variants come first, then the disabled and loading states, and then a title too long for one
 * line. The rows below repeat the smaller size, once with `loading`, so a change in width between
 * the states is easy to spot. These buttons have no handler; the header actions get `ignore`.
 */
function Buttons() {
  return (
    <Group title="Botones">
      <Button title="Cobrar $24.980" leading={<Wallet size={18} color={colors.onAccent} />} />
      <Button title="Dividir la cuenta" variant="secondary" />
      <Button title="Cancelar" variant="ghost" />
      <Button title="Anular la venta" variant="danger" />
      <Button title="Eliminar mesa" variant="dangerText" />
      <Button title="Cobrar" disabled />
      <Button title="Cobrando" loading />
      <Button title="Enviar a cocina y avisar a la barra que la mesa doce espera sus bebidas" />
      <Row>
        <Button title="Imprimir" size="md" fullWidth={false} />
        <Button title="Reintentar" size="md" variant="secondary" fullWidth={false} />
        <Button title="Guardando" size="md" variant="secondary" fullWidth={false} loading />
      </Row>
      <Row>
        <HeaderAction icon={Search} label="Buscar" onPress={ignore} />
        <HeaderAction icon={Plus} label="Crear producto" onPress={ignore} primary />
        <HeaderAction icon={Bell} label="Avisar con sonido" onPress={ignore} isOn />
        <View>
          <Bell size={24} color={colors.text} />
          <NotificationDot />
        </View>
      </Row>
    </Group>
  );
}

/**
 * Mixes fields that are controlled from here with fields that keep their own text. The name and
 * the three amounts go through state, so they can be edited and show how they format while typing.
 * The RUT starts from `defaultValue` and carries a fixed error, which stays whatever is typed. The
 * read-only field has a value without a handler, which is fine because it cannot be edited.
 */
function Fields() {
  const [name, setName] = useState('Café Central');
  // The amounts are kept as plain number texts, with a point for decimals and no currency sign or
  // thousands separator. 2480.5 goes to the field with `allowDecimals` and -250 to the one with
  // `allowNegative`, so each flag has a value that needs it.
  const [price, setPrice] = useState('1500');
  const [cost, setCost] = useState('2480.5');
  const [difference, setDifference] = useState('-250');
  return (
    <Group title="Campos">
      <TextField label="Nombre" value={name} onChangeText={setName} />
      <TextField label="Notas" placeholder="Sin cebolla, bien cocido…" />
      <TextField
        label="RUT"
        defaultValue="12.345.678-0"
        error="El dígito verificador no coincide. Revisa el RUT de la empresa."
      />
      <TextField label="Sin borde" borderless placeholder="Buscar producto" />
      <TextField label="Sólo lectura" editable={false} value="Sucursal Providencia" />
      <TextField label="Varias líneas" multiline numberOfLines={3} placeholder="Cuéntanos más" />
      <MoneyTextField label="Precio" value={price} onChangeText={setPrice} />
      <MoneyTextField label="Costo por kilo" value={cost} onChangeText={setCost} allowDecimals />
      <MoneyTextField
        label="Diferencia de caja"
        value={difference}
        onChangeText={setDifference}
        allowNegative
      />
    </Group>
  );
}

/**
 * Shows figures as tiles, as strips and as a small chart. The first two tiles both go up, but the
 * second is marked `lower-better`, so the same direction can be compared with opposite meanings;
 * the third has a hint in place of a change. The last Sparkline gets a single point, the case in
 * which there is no second one to draw a line to.
 */
function Stats() {
  // Holds the label of the chosen item, and the strip compares against it. The start value has to
  // match one of the labels letter by letter, or nothing is selected at first.
  const [status, setStatus] = useState('Pendientes');
  return (
    <Group title="Cifras">
      <StatGrid>
        <StatTile label="Ventas" value="$1.284.900" deltaPct={12.5} direction="up" icon={Wallet} />
        <StatTile
          label="Tiempo de espera"
          value="14 min"
          deltaPct={8}
          direction="up"
          polarity="lower-better"
          icon={Clock}
          tone={colors.warning}
        />
        <StatTile
          label="Pedidos para llevar de la semana"
          value="128"
          hint="Sin comparación todavía"
          icon={ShoppingBag}
          onPress={ignore}
        />
      </StatGrid>
      <StatStrip
        items={['Pendientes', 'En cocina', 'Listos'].map((label, index) => ({
          label,
          value: String(7 - index * 2),
          selected: status === label,
          // Choosing replaces the earlier choice, so one item is selected at a time, and pressing
          // it again leaves it selected. The figures beside the labels come from the index: 7, 5
          // and 3.
          onPress: () => setStatus(label),
        }))}
      />
      <StatStrip
        items={[
          { label: 'Efectivo', value: '$320.500', icon: Wallet, tone: colors.success },
          { label: 'Transferencias', value: '$12.284.900' },
          { label: 'Tarjetas', value: '$1.284.900' },
          { label: 'Diferencia', value: '-$1.500', tone: colors.danger },
        ]}
      />
      <Card>
        <Sparkline data={SALES} color={colors.accent} label="Ventas de las últimas doce horas" />
      </Card>
      <Sparkline data={[3]} color={colors.accent} />
    </Group>
  );
}

/**
 * Shows badges, list rows, detail rows and action groups in the cards that usually hold them. The
 * rows range from title and value alone to one with icon, long title, long subtitle and value
 * together. ContactRow takes no handler: its buttons open real links, so a press here starts a
 * call or a chat with the sample number.
 */
function Cards() {
  return (
    <Group title="Tarjetas y filas">
      <Row>
        <Badge label="Nuevo" />
        <Badge label="Por vencer" color={colors.warning} />
        <Badge label="Pagado" color={colors.success} />
      </Row>
      <Card>
        <ListRow
          title="Juan Pérez"
          subtitle="Cajero, turno de mañana"
          leading={<PersonAvatar name="Juan Pérez" initials="JP" size={40} />}
          onPress={ignore}
        />
        <RowSeparator />
        <ListRow
          title={LONG_NAME}
          subtitle="Se agotó ayer a las 21:40 y nadie lo repuso todavía en la bodega"
          value="$12.990"
          leading={<RowIcon icon={Receipt} />}
          onPress={ignore}
        />
        <RowSeparator />
        <ListRow title="Propina sugerida" value="10 %" />
      </Card>
      <DetailCard>
        <DetailRow label="Sucursal" value="Providencia" icon={MapPin} />
        <DetailRow
          label="Dirección"
          value="Avenida Nueva Providencia 2250, local 14, entre Los Leones y Suecia"
        />
        <ContactRow phone="+56 9 8765 4321" message="Hola, tu pedido está listo." />
      </DetailCard>
      <IconRow
        icon={Receipt}
        title="Boleta 10482"
        amount={<Text style={tabularNums}>$24.980</Text>}
        subtitle="Hoy a las 13:42"
        onPress={ignore}
      />
      <IconRow icon={Receipt} tone={colors.danger} title="Anulada" dimmed onPress={ignore} />
      <ActionGroups
        groups={[{ id: 'order', label: 'La orden', actions: ['print', 'cancel'] }]}
        specs={{
          print: {
            label: 'Imprimir',
            subtitle: 'En la caja',
            icon: Receipt,
            busy: true,
            onPress: ignore,
          },
          cancel: { label: 'Cancelar', icon: PackageOpen, tone: 'danger', onPress: ignore },
        }}
      />
    </Group>
  );
}

/**
 * Draws the same products twice, as cards and as monograms, so that both can be compared for short
 * and long names. A card starts at a width of 160 and grows to at most 240, which keeps the last
 * one in a line from stretching across the screen.
 */
function Products() {
  // Prices are texts, one of them with decimals, or null. Null appears with both product types,
  // since the price tag gets the type as well. The names serve as React keys in both lists, so
  // they must stay unique.
  const products = [
    { name: 'Cortado doble', type: 'SIMPLE', price: '2800' },
    { name: LONG_NAME, type: 'SIMPLE', price: '8990.00' },
    { name: 'Cerveza', type: 'VARIANTED', price: null },
    { name: 'Té de la casa', type: 'SIMPLE', price: null },
  ];
  // The disabled card is picked by position: index 3 is the last product, the tea. Reordering the
  // list or adding one before it disables another product instead.
  return (
    <Group title="Productos">
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.md }}>
        {products.map(({ name, type, price }, index) => (
          <View key={name} style={{ flexBasis: 160, flexGrow: 1, maxWidth: 240 }}>
            <ProductCardShell
              name={name}
              price={<ProductPriceTag productType={type} defaultPrice={price} fit />}
              trailing={<Plus size={18} color={colors.textMuted} />}
              onPress={ignore}
              disabled={index === 3}
            />
          </View>
        ))}
      </View>
      <Row>
        {products.map(({ name }) => (
          <ProductMonogram key={name} name={name} size={44} />
        ))}
      </Row>
    </Group>
  );
}

/**
 * Shows what a screen displays when it has something to report or nothing to show yet. The
 * callouts share one text so that just the variant differs, and `as const` keeps the variant names
 * as literal types instead of plain strings. StateView appears once each for loading, error and
 * empty, followed by the skeletons for forms and details.
 */
function States() {
  // The callout with an action is the one at index 1, the warning; the others get undefined and
  // show the layout without a button. The index also goes to AnimatedListItem as the place in the
  // list.
  return (
    <Group title="Estados">
      {(['info', 'warning', 'danger', 'success'] as const).map((variant, index) => (
        <AnimatedListItem key={variant} index={index}>
          <Callout
            variant={variant}
            title="La impresora de cocina no responde"
            description="Los pedidos quedan en la cola y salen cuando vuelva a conectarse."
            action={index === 1 ? { label: 'Ver la cola', onPress: ignore } : undefined}
          />
        </AnimatedListItem>
      ))}
      <StateView loading skeletonRows={2} />
      <StateView error onRetry={ignore} />
      <StateView
        empty
        emptyIcon={PackageOpen}
        emptyLabel="Todavía no tienes productos. Crea el primero y aparecerá en la caja."
        emptyAction={<Button title="Crear producto" fullWidth={false} />}
      />
      <FormSkeleton rows={2} />
      <DetailSkeleton rows={3} />
    </Group>
  );
}
