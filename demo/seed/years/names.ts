/**
 * Crosses 15 first names with 20 surnames. The order matters, since other seeds pick people by
 * position: the first 15 share a surname, so neighbours in the list are often namesakes.
 */
const FIRST = [
  'Rocío',
  'Esteban',
  'Pilar',
  'Gonzalo',
  'Ximena',
  'Héctor',
  'Marcela',
  'Felipe',
  'Nicole',
  'Jorge',
  'Elisa',
  'Mauricio',
  'Trinidad',
  'Cristóbal',
  'Ruth',
];
const LAST = [
  'Cifuentes',
  'Painemal',
  'Oyarzún',
  'Garrido',
  'Llanquileo',
  'Sanhueza',
  'Norambuena',
  'Bahamonde',
  'Catrileo',
  'Urrutia',
  'Zúñiga',
  'Ojeda',
  'Villablanca',
  'Morales',
  'Ibáñez',
  'Quezada',
  'Aguayo',
  'Leiva',
  'Riquelme',
  'Toledo',
];

/** 300 people, each with another name. */
export const NAMES = LAST.flatMap((lastName) =>
  FIRST.map((firstName) => ({ firstName, lastName, name: `${firstName} ${lastName}` })),
);
