/*
 * What start-up calls of services that have no module yet. An entry does nothing until its module
 * exists; then its users import it from there and the entry goes.
 */

const nothing = () => undefined;

export const prepareBackgroundPrinting: () => void = nothing;
