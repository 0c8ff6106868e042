import {
  isPublishableBranchSlug,
  isPublishableExternalSiteUrl,
  isPublishableSubdomainLabel,
  resolveExternalSiteTarget,
} from './publicAddress';

test.each([
  [' Cafe-Central ', true, true],
  ['a--b', true, true],
  ['ab', false, false],
  ['a'.repeat(63), true, true],
  ['a'.repeat(64), false, true],
  ['a'.repeat(81), false, false],
  ['-casa', false, false],
  ['mi_casa', false, false],
  ['mi.casa', false, false],
  ['www', false, true],
  ['POS', true, false],
  ['api', false, false],
  [null, false, false],
])('%p as a subdomain: %p, as a branch: %p', (name, isSubdomain, isBranch) => {
  expect([isPublishableSubdomainLabel(name), isPublishableBranchSlug(name)]).toEqual([
    isSubdomain,
    isBranch,
  ]);
});

test.each([
  [' https://carta.example/menu ', true],
  ['http://carta.example', false],
  ['https://ana:clave@carta.example', false],
  ['https://ana@carta.example', false],
  ['https://KOVA.example', false],
  ['https://casa.kova.example/carta', false],
  ['https://app.kovapos.example', false],
  ['https://minikova.example', true],
  [`https://carta.example/${'a'.repeat(480)}`, false],
  ['carta.example', false],
  ['', false],
])('QR codes may lead to %p: %p', (address, isAllowed) => {
  expect(isPublishableExternalSiteUrl(address)).toBe(isAllowed);
});

test('the id stands where the business wants it, else in the query', () => {
  const targetOf = (address: string) => resolveExternalSiteTarget(address, 'mesa 1');
  expect(targetOf('https://carta.example/{id}?m={id}')).toBe(
    'https://carta.example/mesa%201?m=mesa%201',
  );
  expect(targetOf('https://carta.example?qr=x&lang=es')).toBe(
    'https://carta.example/?qr=mesa+1&lang=es',
  );
  expect(targetOf('https://casa.kova.example/{id}')).toBeNull();
});
