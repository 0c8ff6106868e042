import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { publicStoreUrl, suggestSubdomain } from './publicStoreUrl';
import { resolveTemplateId } from './storefrontTemplates';
import { usePublishWebsite, useUpdateWebsiteConfig, useWebsiteConfig } from './websiteQueries';

const addressOf = (slug: string | null, customDomain?: string, sslProvisioned?: boolean) => {
  const website = { domainOrSubdomain: slug, customDomain, sslProvisioned };
  const { url, kind, domainPending } = publicStoreUrl(website);
  return [url, kind, domainPending];
};

test.each([
  [['mi-local'], ['https://mi-local.kova.example', 'subdomain', false]],
  [
    ['mi-local', 'carta.example', false],
    ['https://mi-local.kova.example', 'subdomain', true],
  ],
  [
    ['mi-local', 'https://carta.example/', true],
    ['https://carta.example', 'custom-domain', false],
  ],
  [[null], ['https://app.kova.example', 'kova', false]],
  [
    ['www', 'carta.example', false],
    ['https://app.kova.example', 'kova', true],
  ],
] as const)('a store with %j is found at %j', ([slug, domain, hasCertificate], expected) => {
  expect(addressOf(slug, domain, hasCertificate)).toEqual(expected);
});

test('a branch has a path of its own, if it has a name', () => {
  const store = { domainOrSubdomain: 'mi-local' };
  expect(publicStoreUrl(store).branchMissingSlug).toBe(false);
  expect(publicStoreUrl(store, { branchSlug: null })).toMatchObject({
    url: 'https://mi-local.kova.example',
    branchMissingSlug: true,
  });
  expect(publicStoreUrl(store, { branchSlug: ' centro ' }).url).toBe(
    'https://mi-local.kova.example/centro',
  );
});

test('a preview opens on this network only, and customers see the real host', () => {
  const preview = (previewOrigin: string) =>
    publicStoreUrl({ domainOrSubdomain: 'mi-local' }, { previewOrigin, branchSlug: 'centro' });
  expect(preview('http://192.168.1.20:5174')).toMatchObject({
    url: 'http://192.168.1.20:5174/catalogo/mi-local?branch=centro',
    host: 'mi-local.kova.example',
  });
  expect(preview('https://otro.example').url).toBe('https://mi-local.kova.example/centro');
});

test.each([
  ['Café Ñandú', 'cafe-nandu'],
  [' ¡¡Hola!! ', 'hola'],
  ['Té', null],
  ['www', null],
  [`${'a'.repeat(62)} bar`, 'a'.repeat(62)],
  [null, null],
])('%p could be called %p', (name, subdomain) => {
  expect(suggestSubdomain(name)).toBe(subdomain);
});

test('a template of a newer version is drawn as the default one', () => {
  expect(['nori', 'otra', null].map(resolveTemplateId)).toEqual(['nori', 'classic', 'classic']);
});

test('a read that is on its way does not undo what was saved meanwhile', async () => {
  const shift = await startTestShift();
  const { result } = renderHook(
    () => ({ site: useWebsiteConfig(), save: useUpdateWebsiteConfig() }),
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.site.data).toBeDefined());
  const answer = { status: 200, body: result.current.site.data };
  shift.demo.switches.add({ method: 'GET', path: 'tenant-website-config', delayMs: 100, answer });
  const reading = result.current.site.refetch();
  await act(() => result.current.save.mutateAsync({ welcomeText: 'Hola' }));
  await act(() => reading);
  expect(result.current.site.data?.welcomeText).toBe('Hola');
  await shift.end();
});

test('a saved or published website shows without being read again', async () => {
  const shift = await startTestShift();
  const { result } = renderHook(
    () => ({
      site: useWebsiteConfig(),
      save: useUpdateWebsiteConfig(),
      publish: usePublishWebsite(),
    }),
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.site.data?.status).toBe('PUBLISHED'));
  await act(() => result.current.save.mutateAsync({ welcomeText: null }));
  await act(() => result.current.publish.mutateAsync(false));
  await waitFor(() =>
    expect(result.current.site.data).toMatchObject({ welcomeText: null, status: 'DISABLED' }),
  );
  expect(shift.takeCalls()).toEqual([
    'GET tenant-website-config',
    'PATCH tenant-website-config',
    'POST tenant-website-config/unpublish',
  ]);
  await shift.end();
});
