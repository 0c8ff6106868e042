/** As people search: "cafe" finds "Café", and "munoz" finds "Muñoz". */
export const searchText = (text: unknown): string =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .toLowerCase()
    .trim();
