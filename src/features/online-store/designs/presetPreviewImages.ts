/** The sample store in each of the built-in designs, drawn by `scripts/storefront-previews.mjs`. */
export const presetPreviewImages: Readonly<Record<string, number>> = {
  'classic-neutral': require('../../../../assets/storefront-previews/classic-neutral.jpg'),
  'market-grocery': require('../../../../assets/storefront-previews/market-grocery.jpg'),
  'bakery-warm': require('../../../../assets/storefront-previews/bakery-warm.jpg'),
  'night-bar': require('../../../../assets/storefront-previews/night-bar.jpg'),
  'garden-fresh': require('../../../../assets/storefront-previews/garden-fresh.jpg'),
  'bistro-paper': require('../../../../assets/storefront-previews/bistro-paper.jpg'),
  'brasa-fire': require('../../../../assets/storefront-previews/brasa-fire.jpg'),
  'cantina-board': require('../../../../assets/storefront-previews/cantina-board.jpg'),
  'atelier-bakery': require('../../../../assets/storefront-previews/atelier-bakery.jpg'),
  'nori-kitchen': require('../../../../assets/storefront-previews/nori-kitchen.jpg'),
  'trattoria-olive': require('../../../../assets/storefront-previews/trattoria-olive.jpg'),
  'pulse-electric': require('../../../../assets/storefront-previews/pulse-electric.jpg'),
  'aura-glass': require('../../../../assets/storefront-previews/aura-glass.jpg'),
};
