/*
 * Gives testRights the terminal with the sheets met on the way through a sale, from the cart to
 * the charge and what follows it. Steps that no single press can do are functions that change the
 * app's stores directly. The order and the checkout are cleared before each visit, so every sheet
 * that needs a cart fills it again.
 */
import './OnePage';
import { productId } from '#demo/seed/catalog';
import { productNamed } from '#tests/productNamed';
import { runNavCommand } from '@/core/navigation/navCommands';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { shellStore } from '@/shell/shellStore';
import { testRights } from './testRights';

function openCart() {
  // The dish goes in before the cart is opened, so the cart has something to show: 2 at 7900.00,
  // or 15800 in all.
  useActiveOrderStore.getState().addItem(
    productLine(productNamed('Barros Luco', { id: productId('Barros Luco') }), {
      unitPrice: '7900.00',
      quantity: 2,
    }),
  );
  runNavCommand('pos.cart');
}

const searchMisc = () => shellStore.getState().setSearchQuery('Varios');

/**
 * Begins with openCart itself, uncalled, so that each visit runs it afresh once the page stands.
 */
const CART_DETAILS = [openCart, 'Continuar'];

testRights(() => [
  {
    name: 'Terminal',
    path: '/pos',
    sheets: [
      { name: 'cart', steps: [openCart] },
      {
        name: 'cart’s discount',
        steps: [
          openCart,
          'Descuento',
          'Porcentaje %',
          [/^Porcentaje \(/, '90'],
          [/^Motivo/, 'Cumpleaños'],
        ],
      },
      { name: 'cart’s details', steps: CART_DETAILS },
      { name: 'cart’s customer', steps: [...CART_DETAILS, 'Agregar cliente'] },
      {
        name: 'charge',
        steps: [...CART_DETAILS, 'Para llevar', /^Cobrar/, 'Opciones adicionales de cobro'],
      },
      { name: 'delivery', steps: [...CART_DETAILS, 'Delivery', 'Guardar', 'Asignar'] },
      {
        name: 'dish without a price',
        steps: ['Buscar producto', searchMisc, /^Varios/, ['Monto (CLP)', '5000']],
      },
      { name: 'shift', steps: ['Resumen de turno'] },
      {
        name: 'after a sale',
        isPart: true,
        steps: [() => checkoutStore.setState({ lastSale: { orderId: 'sold' } })],
      },
    ],
  },
]);
