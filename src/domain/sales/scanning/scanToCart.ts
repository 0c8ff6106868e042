import { errorToast } from '@/core/errors/errorToast';
import { hapticError, hapticTap } from '@/core/haptics/haptics';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import type { Product } from '@/domain/catalog/products/types';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { productLine } from '../cart/productLine';
import { productsByCode } from './productsByCode';
import { isGiftCardCode, isOrderCode, parseScaleBarcode, qrPointIdFromScan } from './scannedCodes';
import { watchSale } from './watchSale';

/** A kind of code without its handler is looked up as a product. */
export type ScanHandlers = {
  onOrderToken?: (code: string) => void;
  onQrPoint?: (id: string) => void;
  /** Gets the code as the card says it. */
  onGiftCard?: (code: string) => void;
  onWeighed?: (product: Product) => void;
  onOpenPrice?: (product: Product) => void;
  onMultiple?: (code: string, products: Product[]) => void;
  /** Without it nothing with an age restriction can be scanned. */
  confirmAge?: (product: Product) => Promise<boolean>;
  /** Whether the cashier is at something else by now, such as the total that the customer has heard. */
  hasGoneOn?: () => boolean;
};

type ScanOutcome =
  'none' | 'order-token' | 'qr-point' | 'gift-card' | 'added' | 'multiple' | 'error';

/** From then on, whoever sees nothing happen scans the same thing again. */
const NOTICEABLE_MS = 700;

export function scanToCart(handlers: ScanHandlers) {
  /** Whether the product is in the cart, or was handed on to be asked about. */
  function pick(product: Product): boolean {
    const { productType, hasModifiers, sellBy, defaultPrice } = product;
    if (!product.isActive) {
      return refuse('Producto no disponible', 'Este producto está desactivado en el catálogo.');
    }
    if (productType !== 'SIMPLE' || hasModifiers) {
      return refuse('Producto con opciones', 'Elegí variante y extras para agregarlo.');
    }
    if (sellBy === 'WEIGHT') {
      return (
        handOver(handlers.onWeighed, product) ??
        refuse('Producto por peso', 'Agregalo desde el grid para ingresar la cantidad.')
      );
    }
    if (sellBy === 'OPEN') {
      return (
        handOver(handlers.onOpenPrice, product) ??
        refuse('Precio abierto', 'Agregalo desde el grid para ingresar el monto.')
      );
    }
    if (defaultPrice === null) {
      return refuse('Producto sin precio', 'Configurá una variante con precio en el catálogo.');
    }
    const line = productLine(product, { unitPrice: String(defaultPrice) });
    useActiveOrderStore.getState().addItem(line);
    hapticTap();
    return true;
  }

  async function pickOnly(product: Product): Promise<ScanOutcome> {
    if (product.ageRestriction != null) {
      if (!handlers.confirmAge) {
        refuse('Requiere verificación de edad', 'Agregalo desde el grid para confirmar la edad.');
        return 'none';
      }
      if (!(await handlers.confirmAge(product))) return 'none';
    }
    return pick(product) ? 'added' : 'none';
  }

  async function findProduct(code: string): Promise<ScanOutcome> {
    const sale = watchSale();
    const search = productsByCode(parseScaleBarcode(code)?.plu ?? code);
    const products = await showingThatItSearches(code, search).finally(sale.leave);
    const [first] = products;
    if (!first) {
      warn('Sin coincidencias', `No se encontró "${code}".`);
      return 'none';
    }
    if (sale.isOver() || handlers.hasGoneOn?.()) {
      refuseLate(products.length === 1 ? first.name : `"${code}"`);
      return 'none';
    }
    if (products.length === 1) return pickOnly(first);
    handlers.onMultiple?.(code, products);
    return 'multiple';
  }

  /** Recognises the code and does what it stands for. Never fails: what went wrong is on screen. */
  async function resolve(scanned: string): Promise<ScanOutcome> {
    const code = scanned.trim();
    if (!code) return 'none';
    const { onOrderToken, onQrPoint, onGiftCard } = handlers;
    if (onOrderToken && isOrderCode(code)) {
      onOrderToken(code);
      return 'order-token';
    }
    const qrPointId = onQrPoint && qrPointIdFromScan(code);
    if (qrPointId) {
      onQrPoint(qrPointId);
      return 'qr-point';
    }
    if (onGiftCard && isGiftCardCode(code)) {
      onGiftCard(normalizeGiftCardCode(code));
      return 'gift-card';
    }
    try {
      return await findProduct(code);
    } catch (error) {
      addToast(errorToast(error, 'Error al buscar el código'));
      return 'error';
    }
  }

  return { pick, resolve };
}

function showingThatItSearches<Answer>(code: string, search: Promise<Answer>) {
  let notice = '';
  const timer = setTimeout(() => {
    notice = addToast({ title: `Buscando "${code}"…`, timeout: 0 });
  }, NOTICEABLE_MS);
  return search.finally(() => {
    clearTimeout(timer);
    if (notice) dismissNotice(notice);
  });
}

function handOver(handler: ((product: Product) => void) | undefined, product: Product) {
  if (!handler) return null;
  handler(product);
  hapticTap();
  return true;
}

const warn = (title: string, description: string) =>
  addToast({ title, description, color: 'warning' });

/** Whoever charges doesn't look for it: it stays until somebody has seen it. */
function refuseLate(what: string) {
  addToast({
    title: `${what} no se agregó`,
    description:
      'El código tardó en encontrarse y ya estabas en otro paso. Si el cliente lo lleva, escanealo de nuevo.',
    color: 'warning',
    timeout: 0,
  });
  hapticError();
}

function refuse(title: string, description: string): false {
  warn(title, description);
  hapticError();
  return false;
}
