import './OnePage';
import { productId } from '#demo/seed/catalog';
import { runNavCommand } from '@/core/navigation/navCommands';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { shellStore } from '@/shell/shellStore';
import { testRights } from './testRights';

function openCart() {
  useActiveOrderStore.getState().addItem({
    productId: productId('Barros Luco'),
    variantId: null,
    name: 'Barros Luco',
    quantity: 2,
    unitPrice: '7900.00',
    options: [],
    notes: null,
    modifierFreeQuota: {},
  });
  runNavCommand('pos.cart');
}

const searchMisc = () => shellStore.getState().setSearchQuery('Varios');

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
    ],
  },
]);
