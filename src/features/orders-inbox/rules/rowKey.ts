/**
 * The list keeps the first row in sight where it is. At its top that is a heading, whichever section begins there by
 * then: an order that waits to be accepted would come in above the screen, and nobody would see it.
 */
export const rowKey = ({ id }: { id: string }, index: number) => (index === 0 ? 'top' : id);
