/*
 * Lists the published designs page by page and applies one to the website of the caller's tenant,
 * overwriting its template, brand and display settings.
 */
import { need } from '../engine/access';
import { found } from '../engine/refusal';
import type { Flow } from '../engine/service';
import { websiteOf } from './website';

const PAGE_SIZE = 100;

/** The designs that the platform publishes. */
export const storefrontPresets: Flow = (api, service) => {
  api.get('/community-presets/official', (c) => {
    need(c.get('caller'), 'WEBSITE_VIEW');
    const versions = [...service.state.storefrontPresets.values()];
    // An unknown or absent id gives -1, so the slice starts at 0 with the first page. An id found
    // at index 99 gives 100 to 199.
    const after = versions.findIndex(({ id }) => id === c.req.query('after'));
    return c.json(versions.slice(after + 1, after + 1 + PAGE_SIZE));
  });

  api.post('/community-presets/:id/apply', (c) => {
    const caller = c.get('caller');
    need(caller, 'WEBSITE_EDIT');
    const version = found(service.state.storefrontPresets.get(c.req.param('id')), 'el diseño');
    const { templateId, theme, display } = version.preset;
    // The overrides are stored apart as themeTokens, while the other theme values become fields of
    // the website itself.
    const { overrides = {}, ...brand } = theme;
    const { showImages = true, showPrices = true, showDescriptions = true } = display;
    Object.assign(websiteOf(service, caller.tenant.id), {
      presetId: `community:${version.id}`,
      templateId,
      ...brand,
      themeTokens: overrides,
      showImages,
      showPrices,
      showDescriptions,
    });
    return c.body(null, 204);
  });
};
