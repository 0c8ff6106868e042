/**
 * In a browser every scroll counts as a drag, also the one that brings a field into view when Tab
 * reaches it: that field would lose the focus at once.
 */
export const dismissMode = () => 'none' as const;
