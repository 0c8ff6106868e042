/**
 * Texts in Spanish for people who fill in a recipe or read its margin, without any logic; the
 * first two explain how to understand the waste and the quantity.
 */
export const MERMA_HINT =
  'Parte del insumo que se pierde al preparar (recorte, cáscara, cocción). El costo la incluye.';

export const QUANTITY_HINT = 'Cuánto consume UNA unidad del producto vendida.';

export const MARGIN_EXPLAINER =
  'El margen es lo que te queda del precio después de pagar los ingredientes.';

export const NO_COST_LABEL = 'Sin costo';

export const RECIPE_EMPTY_HINT =
  'Cargá los insumos que consume este producto. Con eso calculamos su costo real y descontamos stock al vender.';

export const DELETED_LABEL = 'Eliminado del inventario';
