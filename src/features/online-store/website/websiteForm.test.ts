/*
 * Checks the rules that turn a website into form fields and back into a request, along with the
 * validators and the lock on the store's name. The cases call the pure functions directly, so no
 * screen or server is involved.
 */
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { marketGrocery } from '../designs/storefrontPresets';
import { describeSlugLock } from './describeSlugLock';
import {
  buildWebsiteConfigDto,
  externalSiteProblem,
  presetDto,
  touchedSettings,
  validateColors,
  validateDomainFields,
  websiteForm,
} from './websiteForm';

/**
 * The cast lets a case name just the fields it depends on, leaving the others undefined as in a
 * sparsely filled record.
 */
const website = (changes: Partial<WebsiteConfig>) => changes as WebsiteConfig;

it('takes emptied texts away, but for the name and the template', () => {
  const form = websiteForm(
    website({ businessName: 'Boldo', customCssSnippet: ' p{} ', primaryColor: '#112233' }),
  );
  expect(form).toMatchObject({ menuTitle: '', accentColor: '#000000', seoEnabled: true });
  // A blank footer turns into null, which clears it, whereas a blank business name is dropped so
  // that the stored one stays. An emptied colour is dropped too.
  const body = buildWebsiteConfigDto({
    ...form,
    businessName: ' ',
    footerText: ' ',
    accentColor: '',
    showPrices: true,
  });
  expect(body).toMatchObject({
    footerText: null,
    customCssSnippet: 'p{}',
    primaryColor: '#112233',
    showPrices: true,
    showImages: false,
  });
  // `templateId` is blank in this form and may not be cleared. `presetId` and `themeTokens` aren't
  // form fields, so they can't get into the body from here.
  for (const left of ['businessName', 'templateId', 'accentColor', 'presetId', 'themeTokens']) {
    expect(body).not.toHaveProperty(left);
  }
});

it('gives a site without colours all that the form shows once one of them is chosen', () => {
  const bare = website({ businessName: 'Boldo', accentColor: '#F59E0B' });
  // Passes the edits twice, as the hook does: merged into the form and by themselves as what was
  // touched.
  const save = (changes: Partial<ReturnType<typeof websiteForm>>) =>
    touchedSettings({ ...websiteForm(bare), ...changes }, changes, bare);
  // The secondary colour is missing, so the black that the form shows is sent along. The accent is
  // stored already and stays out.
  expect(save({ primaryColor: '#B45309' })).toEqual({
    primaryColor: '#B45309',
    secondaryColor: '#000000',
  });
  // No colour was touched, so the missing ones aren't filled in.
  expect(save({ menuTitle: 'Carta' })).toEqual({ menuTitle: 'Carta' });
});

// Covers both sides of the upper limit, 63 and 64 characters. Blank passes because having no
// subdomain is allowed, and outer spaces are trimmed before the check.
it.each([
  ['', true],
  [' boldo ', true],
  ['a'.repeat(63), true],
  ['a'.repeat(64), false],
  ['ab', false],
  ['-boldo', false],
  ['boldo-', false],
  ['Boldo', false],
  ['mi boldo', false],
])('the subdomain "%s" is fine: %p', (domainOrSubdomain, isFine) => {
  expect(validateDomainFields({ domainOrSubdomain }) === null).toBe(isFine);
});

// The last row has the same bad address as the first, but switched off, which makes it acceptable.
it.each([
  ['http://boldo.cl', true, true],
  ['', true, true],
  ['https://carta.kova.example/x', true, true],
  ['https://boldo.cl/mesa/{id}', true, false],
  ['http://boldo.cl', false, false],
])('QR codes to "%s", switched on: %p, have a problem: %p', (url, isOn, hasProblem) => {
  const form = { externalSiteUrl: url, externalSiteEnabled: isOn };
  expect(Boolean(externalSiteProblem(form))).toBe(hasProblem);
});

// A blank colour passes here because it is left out of the request later.
it.each([
  ['#12', false],
  ['rojo', false],
  [' #1f2937 ', true],
  ['', true],
])('the colour "%s" can be saved: %p', (accentColor, isFine) => {
  expect(validateColors({ accentColor }) === null).toBe(isFine);
});

it('says how many printed codes hold the name of the store', () => {
  const locked = { slugLocked: true, domainOrSubdomain: 'boldo' };
  // The full stop after the singular proves that no plural ending slipped in.
  expect(describeSlugLock(website({ ...locked, qrPointsDeployed: 1 }))).toMatchObject({
    host: 'boldo.kova.example',
    reason: expect.stringContaining('hay 1 punto QR desplegado. '),
  });
  expect(describeSlugLock(website({ ...locked, qrPointsDeployed: 3 })).reason).toContain(
    'hay 3 puntos QR desplegados. Los códigos impresos y los tags NFC del salón llevan grabado boldo.kova.example,',
  );
  expect(describeSlugLock(undefined)).toMatchObject({ locked: false, count: 0, reason: '' });
  // The codes of its tables came first.
  const unnamed = website({ ...locked, domainOrSubdomain: null, qrPointsDeployed: 3 });
  expect(describeSlugLock(unnamed).locked).toBe(false);
});

it('gives the site all that a design says of its look', () => {
  // Only `showDescriptions` is given, so the other two fall back to true while its false is kept.
  expect(presetDto({ ...marketGrocery, display: { showDescriptions: false } })).toEqual({
    presetId: 'market-grocery',
    templateId: 'market',
    primaryColor: '#16a34a',
    secondaryColor: '#0f172a',
    accentColor: '#f59e0b',
    themeTokens: {},
    showImages: true,
    showPrices: true,
    showDescriptions: false,
  });
});
