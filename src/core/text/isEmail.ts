/** Catches slips, not every address that can't exist. */
export const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim());

export const NO_EMAIL = 'Revisá el correo: no parece una dirección válida.';
