import { REDACTED, scrubUrl } from './scrubUrl';

/** Ids of records, and times. */
const KEPT = /\b[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}\b|\b\d{4}-\d\d-\d\d(?:T[\d:.]+Z?)?\b/;
const ADDRESS = /(?<![\w/])(?:\w+:\/)?\/\w\S*/;

/** What errors say of people. Their own codes are words with underscores. */
const SECRETS = [
  // E-mails
  /(?<![^\s@"'<>(),;:=])[^\s@"'<>(),;:=]+@[^\s@"'<>(),;:=]+\.[A-Za-z]{2,}/,
  // RUTs, phone numbers and whatever else has as many digits, but for places in the code
  /\b\d{1,2}\.?\d{3}\.?\d{3} ?- ?[\dkK]\b/,
  /(?<![\d.,]|\d:)\+?\d(?: ?\d){5,}/,
  // Codes of gift cards, coupons and invitations, and what is called a code
  /\b[Kk][Oo][Vv][Aa](?:-[\dA-Fa-f]{4})+\b/,
  /\b(?=[A-Z\d-]{6})(?=[A-Z-]*\d)(?=[\d-]*[A-Z])[A-Z\d]+(?:-[A-Z\d]+)*\b/,
  /(?<=\b(?:[Cc]ódigo|[Cc]upón|[Cc]lave|PIN):? ["'«]?)[A-Z\d-]{4,}\b/,
  // Tokens
  /\b(?=[\w-]*\d)(?=[\w-]*[a-z])[\w-]{20,}/,
];

const sourceOf = ({ source }: RegExp) => source;
const TELLING = new RegExp(
  `(${KEPT.source})|(${ADDRESS.source})|${SECRETS.map(sourceOf).join('|')}`,
  'g',
);

/** Leaves of a sentence what helps to find a fault, and nothing by which somebody could be found. */
export const scrubText = (text: string) =>
  text.replace(TELLING, (_found, kept?: string, address?: string) =>
    address ? scrubUrl(address) : (kept ?? REDACTED),
  );
