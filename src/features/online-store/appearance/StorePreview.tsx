/*
 * Draws a small sample of a branch's public menu from a flat record of texts and switches. The raw
 * colour texts are first turned into usable ones, and the header, dishes and order button then
 * paint with those. The layout decides how many sample dishes appear and how they are arranged. To
 * screen readers the whole drawing is one image with a summary. It keeps no state, so it follows
 * whatever record it is given.
 */
import { StyleSheet, View } from 'react-native';
import type { StoreMenu } from '@/domain/online-store/branch-store/onlineConfigQueries';
import { readableTextOn } from '@/domain/online-store/storefront/readableTextOn';
import { cardShadow, Text } from '@/ui';
import { normalizeHex } from '@/ui/color/hexColor';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';

/**
 * The five colours are plain texts and may be unreadable; `looksOf` has to run before they are
 * painted.
 */
export type StorePreviewRecord = {
  primary: string;
  secondary: string;
  accent: string;
  background: string;
  text: string;
  layout: StoreMenu['menuLayoutStyle'];
  showImages: boolean;
  showDescriptions: boolean;
  showPrices: boolean;
  bannerText: string;
  logoUrl: string;
  heroImageUrl: string;
  storeName: string;
  /** Left out, no line names the branch. */
  branchName?: string;
  orderEnabled: boolean;
};

/**
 * The grid and the magazine take the first two dishes, the list takes all three. Names are used as
 * keys and must differ. `as const` makes this a tuple, so the first two are known to exist when
 * `Dishes` takes them apart.
 */
const DISHES = [
  {
    name: 'Hamburguesa clásica',
    description: 'Doble carne, cheddar y pepinillos',
    price: '$8.900',
  },
  { name: 'Papas rústicas', description: 'Con alioli de la casa', price: '$3.500' },
  { name: 'Limonada de menta', description: 'Jarra de 1 litro', price: '$4.200' },
] as const;

type SampleDish = (typeof DISHES)[number];

/**
 * Used in the spoken summary. An unknown layout is called a list there, matching the default case
 * in `Dishes`.
 */
const LAYOUT_WORDS = { GRID: 'grilla', LIST: 'lista', MAGAZINE: 'revista' } as const;

/** Texts that can't be read as a colour never break the sample. */
function looksOf({ primary, secondary, accent, background, text }: StorePreviewRecord) {
  // Worked out first because the line falls back to it: with primary '#112233' and an unreadable
  // accent, both `main` and `line` are '#112233'. The other colours have fixed fallbacks of their
  // own.
  const main = normalizeHex(primary) || '#16A34A';
  return {
    main,
    header: normalizeHex(secondary) || '#0F172A',
    line: normalizeHex(accent) || main,
    page: normalizeHex(background) || '#FFFFFF',
    text: normalizeHex(text) || '#111111',
  };
}

/** The public menu of a branch in small, with sample dishes. */
export function StorePreview(preview: StorePreviewRecord) {
  const { layout, showPrices, heroImageUrl, orderEnabled } = preview;
  const looks = looksOf(preview);
  // Built from `looks` and not from the record, so the colours named are those drawn, fallbacks
  // included. Since the card is one accessible element, what should be heard about it has to be in
  // this label.
  const summary = `encabezado ${looks.header}, fondo ${looks.page}, menú en ${LAYOUT_WORDS[layout] ?? LAYOUT_WORDS.LIST}`;
  return (
    <View style={styles.preview}>
      <View
        accessible
        role="img"
        aria-label={`Vista previa de la tienda: ${summary}, ${showPrices ? 'con' : 'sin'} precios.`}
        style={[styles.card, cardShadow]}
      >
        <Header preview={preview} looks={looks} />
        <Picture url={heroImageUrl} style={styles.cover} fallback={null} />
        <View style={[styles.body, { backgroundColor: looks.page }]}>
          <Dishes preview={preview} looks={looks} />
          {orderEnabled ? (
            <View style={[styles.order, { backgroundColor: looks.main }]}>
              <Text variant="caption" style={[styles.bold, { color: readableTextOn(looks.main) }]}>
                Hacer pedido
              </Text>
            </View>
          ) : null}
        </View>
      </View>
      <Text variant="caption" tone="faint">
        Muestra de diseño. Abre el enlace de la sucursal para ver el catálogo publicado.
      </Text>
    </View>
  );
}

/**
 * Both parts get the record for its contents and switches, and `looks` for the colours. Painting
 * with a colour straight from `preview` would bypass the fallbacks.
 */
type PartProps = { preview: StorePreviewRecord; looks: ReturnType<typeof looksOf> };

function Header({ preview, looks }: PartProps) {
  const { logoUrl, storeName, bannerText, branchName } = preview;
  // The record has no text colour for the header, so one is derived from its background;
  // `looks.text` is for the dishes on the page colour.
  const color = readableTextOn(looks.header);
  // A banner of nothing but spaces counts as none, otherwise an empty pill would be drawn.
  const banner = bannerText.trim();
  return (
    <View style={[styles.header, { backgroundColor: looks.header, borderTopColor: looks.line }]}>
      <View style={styles.row}>
        <Picture url={logoUrl} style={styles.logo} fallback={null} />
        <Text numberOfLines={1} style={[styles.fill, styles.heavy, { color }]}>
          {storeName}
        </Text>
      </View>
      {banner ? (
        <View style={styles.banner}>
          <Text variant="caption" numberOfLines={1} style={[styles.bold, { color }]}>
            {banner}
          </Text>
        </View>
      ) : null}
      {branchName === undefined ? null : (
        <Text variant="caption" numberOfLines={1} style={{ color }}>
          {branchName}
        </Text>
      )}
    </View>
  );
}

function Dishes({ preview, looks }: PartProps) {
  const [first, second] = DISHES;
  // The key is needed where the magazine and the list return bare arrays; in the grid the wrapping
  // View carries the key of its row.
  const draw = (dish: SampleDish, photo: object, isStacked = false) => (
    <Dish
      key={dish.name}
      dish={dish}
      photo={photo}
      isStacked={isStacked}
      preview={preview}
      looks={looks}
    />
  );
  switch (preview.layout) {
    // Two tiles share the row equally, each with its photo above the text.
    case 'GRID':
      return (
        <View style={styles.row}>
          {[first, second].map((dish) => (
            <View key={dish.name} style={styles.fill}>
              {draw(dish, styles.tilePhoto, true)}
            </View>
          ))}
        </View>
      );
    // The first dish gets the wide photo with its text below, the second a small photo beside its
    // text.
    case 'MAGAZINE':
      return [draw(first, styles.bigPhoto, true), draw(second, styles.rowPhoto)];
    // Takes 'LIST' and any value not known here, so an unexpected layout still shows dishes.
    default:
      return DISHES.map((dish) => draw(dish, styles.rowPhoto));
  }
}

type DishProps = PartProps & { dish: SampleDish; photo: object; isStacked: boolean };

function Dish({ dish, photo, isStacked, preview, looks }: DishProps) {
  // The switches work independently of each other. With all three off the name is still drawn, so
  // a dish never disappears.
  const { showImages, showDescriptions, showPrices } = preview;
  const color = looks.text;
  // `isStacked` has to agree with the photo style passed along: tile and wide photos set only a
  // height and stretch in a column, while the row photo brings its own width of 34. Beside it the
  // text takes the rest of the row through `fill`.
  return (
    <View style={isStacked ? styles.stacked : styles.row}>
      {showImages ? (
        <View style={[styles.photo, photo, { backgroundColor: withAlpha(looks.main, 0.16) }]} />
      ) : null}
      <View style={isStacked ? null : styles.fill}>
        <Text variant="caption" numberOfLines={1} style={[styles.bold, { color }]}>
          {dish.name}
        </Text>
        {showDescriptions ? (
          <Text variant="caption" numberOfLines={1} style={{ color: withAlpha(color, 0.55) }}>
            {dish.description}
          </Text>
        ) : null}
        {showPrices ? (
          <Text variant="caption" style={[styles.heavy, { color }]}>
            {dish.price}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Clipping on `card` cuts header and cover to the rounded corners. The zero `minWidth` in `fill`
 * lets one-line texts shrink and be cut off instead of pushing their row wider.
 */
const styles = StyleSheet.create({
  preview: { gap: space.sm },
  card: { borderRadius: radius.lg, overflow: 'hidden' },
  header: { gap: space.sm, padding: space.md, borderTopWidth: 3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  logo: { width: 30, height: 30, borderRadius: radius.sm },
  banner: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: space.md,
    paddingVertical: 3,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.22)',
  },
  cover: { width: '100%', height: 64 },
  body: { gap: space.md, padding: space.md },
  stacked: { gap: space.xs },
  photo: { borderRadius: radius.sm },
  tilePhoto: { height: 40 },
  bigPhoto: { height: 56 },
  rowPhoto: { width: 34, height: 34 },
  order: { height: 30, alignItems: 'center', justifyContent: 'center', borderRadius: radius.sm },
  fill: { flex: 1, minWidth: 0 },
  bold: { fontWeight: font.weight.bold },
  heavy: { fontWeight: font.weight.black },
});
