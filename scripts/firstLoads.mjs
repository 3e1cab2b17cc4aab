/** What a page fetches first for each brand: worked out by the build, asked for by the hosting page's own script. */
import { resolve } from 'node:path';
import { runnerImport } from 'vite';

const application = ['src/app/start.ts', 'src/router/index.ts'];
const endingOf = (template) => (template === 'defaultGlobalTemplate' ? '' : `-${template}`);

/**
 * @param {import('vite').Rolldown.OutputBundle} [bundle] none while the site is edited
 * @returns {Promise<import('../src/hosting/firstLoads').FirstLoads>}
 */
export async function planFirstLoads(bundle = {}) {
  const ask = async (source) =>
    (await runnerImport(source, { configFile: false, resolve: { alias: { '@': resolve('src') } } })).module;
  const { CHANNELS, createAppConfig } = await ask('./src/config/appconfig.ts');
  const { tenantIds } = await ask('./src/config/tenants/tenantIds.ts');
  const configOf = (tenantId, channel) => createAppConfig({ TENANT_ID: tenantId, CHANNEL_ALIAS: channel });

  const chunks = Object.values(bundle).filter(({ type }) => type === 'chunk');
  const withImports = (chunk, seen = new Set()) => {
    if (!chunk || seen.has(chunk)) return seen;
    seen.add(chunk);
    for (const name of chunk.imports) withImports(bundle[name], seen);
    return seen;
  };
  /**
   * The scripts that hold these sources, with all that they import at once and their styles. A source that was renamed
   * would only load late: so the build fails.
   */
  const filesOf = (sources) => {
    const isAsked = (id) => sources.some((source) => id.endsWith(source));
    const found = chunks.filter(({ moduleIds }) => moduleIds.some(isAsked));
    const all = [...new Set(found.flatMap((chunk) => [...withImports(chunk)]))];
    const names = all.flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? []), chunk.fileName]);
    // A style sheet that was imported by itself has no script.
    const sheets = Object.values(bundle).filter(({ originalFileNames }) => originalFileNames?.some(isAsked));
    const held = [...found.map(({ moduleIds }) => moduleIds), ...sheets.map((sheet) => sheet.originalFileNames)].flat();
    const missing = sources.filter((source) => !held.some((id) => id.endsWith(source)));
    if (chunks.length && missing.length) throw new Error(`scripts/firstLoads.mjs: there is no ${missing.join(', ')}`);
    return [...new Set([...names, ...sheets.map(({ fileName }) => fileName)])].map((name) => `/${name}`);
  };

  const files = filesOf(application);
  const others = (...sources) => filesOf(sources).filter((file) => !files.includes(file));

  const tenants = tenantIds.map((tenantId) => {
    const { globalTemplateName, tenantConfig } = configOf(tenantId);
    const channels = Object.keys(CHANNELS).flatMap((channel) => {
      const template = configOf(tenantId, channel).globalTemplateName;
      return template === globalTemplateName ? [] : [[channel, template]];
    });
    return [
      tenantId,
      {
        locale: tenantConfig.locale,
        template: globalTemplateName,
        ...(channels.length && { channels: Object.fromEntries(channels) }),
        files: others(`/storeModulesTid${tenantId}.ts`, `styles/tid${tenantId}.css`),
      },
    ];
  });
  const templates = [...new Set(tenants.flatMap(([, one]) => [one.template, ...Object.values(one.channels ?? {})]))];
  const filesOfTemplate = (template) => {
    const frame = others(`routes/${template}.ts`, `/GlobalTemplateRoot${endingOf(template)}.vue`);
    return { frame, home: others(`/HomeWrapper${endingOf(template)}.vue`).filter((file) => !frame.includes(file)) };
  };
  const entry = chunks.find(({ isEntry }) => isEntry)?.fileName;
  return {
    ...(entry && { entry: `/${entry}` }),
    files,
    templates: Object.fromEntries(templates.map((template) => [template, filesOfTemplate(template)])),
    tenants: Object.fromEntries(tenants),
  };
}
