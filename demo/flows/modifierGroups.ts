/*
 * Sets up the routes for modifier groups, the options in each group and the stock items that each
 * option uses. The three levels hang together by parent ids, and the shared collection and
 * children helpers do the work from the settings given here. Deleting a group also clears its
 * options and its links to products through removeFromProducts.
 */
import { z } from 'zod';
import { addChildren } from '../engine/children';
import { addCollection } from '../engine/collection';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { ModifierGroup, ModifierOption, OptionRecipe } from '../records/catalog';
import type { State } from '../state';
import { amount, count, nullableText } from './catalogBodies';

export const optionsOf = (state: State, groupId: string) =>
  state.modifierOptions.of(groupId).sort((a, b) => a.sortOrder - b.sortOrder);

/**
 * The options hang on the group by id, and so do the assignments that tie it to products. Both go,
 * so that no product keeps pointing to a group that is gone.
 */
function removeFromProducts({ id }: ModifierGroup, state: State): void {
  for (const option of optionsOf(state, id)) state.modifierOptions.delete(option.id);
  for (const assignment of state.modifierAssignments.values()) {
    if (assignment.modifierGroupId === id) state.modifierAssignments.delete(assignment.id);
  }
}

/** The lists of options that products share. */
export const modifierGroups: Flow = (api, service) => {
  addCollection<ModifierGroup>(api, service, {
    path: 'modifier-groups',
    what: 'el grupo',
    rows: (state) => state.modifierGroups,
    body: z.strictObject({
      name: z.string().min(1),
      description: nullableText.optional(),
      ticketPriority: count.optional(),
      isActive: z.boolean().optional(),
    }),
    // Fills in what the body leaves out. The empty name is there for the type, since the body
    // requires a name of at least one character.
    defaults: () => ({ name: '', description: null, ticketPriority: 1, isActive: true }),
    searchIn: ['name'],
    may: {
      create: ['CATALOG_EDIT_PRODUCT', 'CATALOG_MODIFIERS_MANAGE'],
      change: ['CATALOG_EDIT_PRODUCT', 'CATALOG_MODIFIERS_MANAGE'],
    },
    removed: removeFromProducts,
    notDeleted: 'MODIFIER_GROUP_NOT_DELETED',
  });

  // The name and priceDelta must be sent, and the other fields have defaults. Options are tied to
  // their group by modifierGroupId, the field that optionsOf relies on.
  addChildren<ModifierOption>(api, service, {
    list: '/modifier-groups/:parentId/options',
    one: '/modifier-groups/:parentId/options/:id',
    what: 'la opción',
    rows: (state) => state.modifierOptions,
    parents: (state) => state.modifierGroups,
    of: 'modifierGroupId',
    body: z.strictObject({
      name: z.string().min(1),
      description: nullableText.optional(),
      label: nullableText.optional(),
      priceDelta: amount,
      isDefault: z.boolean().optional(),
      isActive: z.boolean().optional(),
      linkedVariantId: nullableText.optional(),
      sortOrder: count.optional(),
    }),
    // The position is handed in by the helper and used unless the body sends its own sortOrder.
    defaults: (sortOrder) => ({
      description: null,
      label: null,
      isDefault: false,
      isActive: true,
      linkedVariantId: null,
      sortOrder,
    }),
    isPaged: true,
    may: ['CATALOG_EDIT_PRODUCT', 'CATALOG_MODIFIERS_MANAGE'],
  });

  // Listing goes by the option, but a single recipe is addressed by its own id without the parent.
  // oncePer names the stock item as the field that may not repeat within an option.
  addChildren<OptionRecipe>(api, service, {
    list: '/modifier-options/:parentId/recipes',
    one: '/modifier-option-recipes/:id',
    what: 'el insumo de la opción',
    rows: (state) => state.optionRecipes,
    parents: (state) => state.modifierOptions,
    of: 'modifierOptionId',
    oncePer: 'inventoryItemId',
    body: z.strictObject({
      inventoryItemId: z.string(),
      quantityRequired: z.number().transform(String),
    }),
    may: ['CATALOG_MODIFIERS_MANAGE'],
    // The body has already turned the quantity into text, so it is converted back to compare. 0.5
    // passes, while 0 and negative quantities are refused.
    check: ({ quantityRequired }) => {
      if (Number(quantityRequired) > 0) return;
      throw new Refusal(
        400,
        'PRODUCT_RECIPE_INVALID_QUANTITY',
        'La cantidad debe ser mayor que 0.',
      );
    },
  });
};
