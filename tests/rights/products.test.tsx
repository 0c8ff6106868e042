/*
 * Gives testRights the catalog: the product list, the pages of single products and the lists
 * around them. None of it depends on the state of the lunch, so the callback takes no argument and
 * the ids come from product names in the seed.
 */
import './OnePage';
import { productId } from '#demo/seed/catalog';
import { testRights } from './testRights';

/**
 * Worked out while the module loads, before any demo has started, which is fine only because
 * productId needs just the name.
 */
const sandwich = `/catalog/${productId('Barros Luco')}`;

// Plain strings must equal a control's whole name, while patterns match its beginning. Where
// several controls fit, such as one edit button per variant, the last one is pressed.
testRights(() => [
  { name: 'Products', path: '/catalog' },
  { name: 'Product', path: sandwich },
  {
    name: 'Product’s form',
    path: `${sandwich}/edit`,
  },
  {
    name: 'Product’s variants',
    path: `/catalog/${productId('Pizza de la casa')}/variants`,
    sheets: [{ name: 'one of them', steps: [/^Editar presentación /] }],
  },
  {
    name: 'Product’s extras',
    path: `${sandwich}/modifiers`,
    sheets: [
      {
        name: 'shared credits',
        steps: [/^Créditos compartidos/],
        isPart: true,
      },
      { name: 'rules', steps: ['Editar reglas'] },
    ],
  },
  {
    name: 'Product’s stock',
    path: `/catalog/${productId('Empanada de pino')}/inventory`,
    sheets: [
      {
        name: 'what sales take',
        steps: ['Existencias y descuento al vender'],
        isPart: true,
      },
    ],
  },
  {
    name: 'Combo',
    path: `/catalog/${productId('Colación')}/bundle`,
  },
  { name: 'New product', path: '/catalog/new' },
  { name: 'Categories', path: '/catalog/categories' },
  {
    name: 'Extras',
    path: '/catalog/modifiers',
    sheets: [{ name: 'a group', steps: ['Agregados'] }],
  },
  { name: 'Menus', path: '/catalog/menus' },
  { name: 'Menu plans', path: '/catalog/menu-plans' },
  { name: 'Promotions', path: '/catalog/promotions' },
  { name: 'Recipes', path: '/catalog/recipes' },
  { name: 'Tax rates', path: '/catalog/tax-rates' },
  { name: 'Reviews', path: '/catalog/reviews' },
]);
