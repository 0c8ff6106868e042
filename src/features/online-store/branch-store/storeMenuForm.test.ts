/*
 * Checks how the menu form resolves colours, what it sends and what record it gives the preview.
 * The cases start from `EMPTY_BRAND` and change just the fields they are about.
 */
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { EMPTY_BRAND, resolveStoreColors, storeMenuDto, storePreviewOf } from './storeMenuForm';

/**
 * The cast lets a case name only the fields it needs; the others are undefined at run time,
 * whatever the type says.
 */
const site = (changes: Partial<WebsiteConfig>) => changes as WebsiteConfig;

it('takes each colour from the branch, else from the website, else from the theme', () => {
  expect(resolveStoreColors(EMPTY_BRAND, site({ primaryColor: '#112233' }))).toEqual({
    primary: '#112233',
    secondary: '#0F172A',
    accent: '#F59E0B',
    background: '#f6f7f9',
    text: '#18181b',
  });
  // '#12' isn't a colour, so the text colour falls through to the website's token, while '#aabbcc'
  // is accepted and comes out in capitals.
  const own = { ...EMPTY_BRAND, menuPrimaryColor: '#aabbcc', menuTextColor: '#12' };
  const themeTokens = { background: '#FFFDF7', text: '#1B2333' };
  expect(resolveStoreColors(own, site({ themeTokens }))).toMatchObject({
    primary: '#AABBCC',
    background: '#FFFDF7',
    text: '#1B2333',
  });
});

it('sends nothing for what the branch takes from the website', () => {
  // Unreadable colour text is sent as null, like a colour left empty, and the banner loses its
  // outer spaces.
  const form = { ...EMPTY_BRAND, menuAccentColor: 'rojo', menuBannerText: ' Hoy 2x1 ' };
  expect(storeMenuDto(form)).toMatchObject({
    menuPrimaryColor: null,
    menuAccentColor: null,
    menuBannerText: 'Hoy 2x1',
    menuLogoUrl: null,
    menuLayoutStyle: 'GRID',
  });
});

it('names the branch only where its page does', () => {
  const named = site({ businessName: 'Boldo', onlineOrdersEnabled: true });
  expect(storePreviewOf(EMPTY_BRAND, named, 'Centro')).toMatchObject({
    storeName: 'Boldo',
    branchName: 'Centro',
    orderEnabled: true,
  });
  // `branchName` has to be undefined rather than empty, as StorePreview leaves out the line only
  // then. Without a website the third argument names the store.
  const quiet = { ...EMPTY_BRAND, menuShowBranchInfo: false };
  expect(storePreviewOf(quiet, undefined, 'Tu tienda')).toMatchObject({
    storeName: 'Tu tienda',
    branchName: undefined,
    orderEnabled: false,
  });
});
