import { errorText } from '@/core/errors/errorText';
import { hapticTap } from '@/core/haptics/haptics';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { typeHasDirectPrice } from '@/domain/catalog/products/sellModes';
import type { Product } from '@/domain/catalog/products/types';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { productLine } from '../cart/productLine';
import { productsByCode } from './productsByCode';
import { refuseScan, type Scan, scanOf, withdrawRefusal } from './refusedScans';
import { isGiftCardCode, isOrderCode, qrPointIdFromScan } from './scannedCodes';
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
  onAdded?: (product: Product) => void;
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
  /** Puts the product in the cart, or hands it on to be asked about. Otherwise answers why not. */
  function pick(product: Product): string | null {
    const { productType, hasModifiers, sellBy, defaultPrice } = product;
    if (!product.isActive) return 'Está desactivado en el catálogo.';
    if (!typeHasDirectPrice(productType) || hasModifiers) {
      return 'Tiene opciones: tocalo en la lista para elegirlas.';
    }
    if (sellBy === 'WEIGHT') {
      const reason = 'Se vende por peso: tocalo en la lista para ingresarlo.';
      return handOver(handlers.onWeighed, product, reason);
    }
    if (sellBy === 'OPEN') {
      const reason = 'Tiene precio abierto: tocalo en la lista para ingresarlo.';
      return handOver(handlers.onOpenPrice, product, reason);
    }
    if (defaultPrice == null) return 'No tiene precio: ponele uno en Productos.';
    const line = productLine(product, { unitPrice: String(defaultPrice) });
    useActiveOrderStore.getState().addItem(line);
    hapticTap();
    handlers.onAdded?.(product);
    return null;
  }

  async function pickOnly(scan: Scan, product: Product): Promise<ScanOutcome> {
    if (product.ageRestriction) {
      if (!handlers.confirmAge) {
        const reason = 'Pide verificar la edad: tocalo en la lista.';
        return refuse({ ...scan, product, reason });
      }
      if (!(await handlers.confirmAge(product))) return 'none';
    }
    const reason = pick(product);
    if (reason) return refuse({ ...scan, product, reason });
    withdrawRefusal(scan);
    return 'added';
  }

  async function findProduct(code: string, scan: Scan): Promise<ScanOutcome> {
    const sale = watchSale();
    const products = await showingThatItSearches(code, productsByCode(code)).finally(sale.leave);
    const [first] = products;
    if (!first) return refuse({ ...scan, reason: 'Ningún producto tiene ese código.' });
    if (sale.isOver() || handlers.hasGoneOn?.()) {
      const product = products.length === 1 ? first : undefined;
      return refuse({ ...scan, product, reason: FOUND_LATE });
    }
    if (products.length === 1) return pickOnly(scan, first);
    withdrawRefusal(scan);
    handlers.onMultiple?.(code, products);
    return 'multiple';
  }

  /** Recognises the code and does what it stands for. Never fails: what went wrong is on screen. */
  return async function resolve(scanned: string): Promise<ScanOutcome> {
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
    const scan = scanOf(code);
    try {
      return await findProduct(code, scan);
    } catch (error) {
      refuseScan({ ...scan, reason: errorText(error) });
      return 'error';
    }
  };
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

/** Answers the reason where nobody takes the product. */
function handOver(
  handler: ((product: Product) => void) | undefined,
  product: Product,
  reason: string,
) {
  if (!handler) return reason;
  handler(product);
  hapticTap();
  return null;
}

const FOUND_LATE =
  'El código tardó en encontrarse y ya estabas en otro paso. Si el cliente lo lleva, escanealo de nuevo.';

function refuse(refusal: Parameters<typeof refuseScan>[0]): 'none' {
  refuseScan(refusal);
  return 'none';
}
