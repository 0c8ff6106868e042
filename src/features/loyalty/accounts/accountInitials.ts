/** Of a phone, an e-mail or a RUT: "+56 9 …" gives "56". */
export const accountInitials = (identifier: string) =>
  identifier
    .replace(/[^a-z\d]/gi, '')
    .slice(0, 2)
    .toUpperCase() || '?';
