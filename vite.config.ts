import vue from '@vitejs/plugin-vue';
import { readFileSync } from 'node:fs';
import { basename, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import type { HtmlTagDescriptor, Plugin, ResolveModulePreloadDependenciesFn, Rolldown } from 'vite';
import vuetify from 'vite-plugin-vuetify';
import { defineConfig } from 'vitest/config';
import type { FirstLoads } from './src/hosting/firstLoads';
import { wrapChangingTexts } from './scripts/changingTexts.mjs';
import { planFirstLoads } from './scripts/firstLoads.mjs';
import { firstPage, isOfTemplate } from './scripts/firstPage.mjs';

const alias = { '@': fileURLToPath(new URL('./src', import.meta.url)) };
const server = `http://localhost:${process.env['PORT'] ?? 8080}`;

/** The page's own script, which must have run before anything else is fetched: so it stands in the page itself. */
async function startUpScript(plan: FirstLoads): Promise<string> {
  const built = (await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    resolve: { alias },
    define: { 'globalThis.FIRST_LOADS': JSON.stringify(plan) },
    build: {
      write: false,
      lib: { entry: 'src/hosting/main.ts', formats: ['iife'], name: 'hostingPage' },
    },
  })) as Rolldown.RolldownOutput[];
  return built[0]!.output[0].code.replaceAll('</script', '<\\/script');
}

/** Elements that a deployment asks for: the phone app's shell, search engines' proofs, the app's own links. */
function deploymentTags(env: Record<string, string | undefined>): HtmlTagDescriptor[] {
  const shell = env['VITE_PHONE_BRIDGE_SCRIPT'];
  const appLink = env['VITE_APP_INDEXING_LINK'];
  const proofs = env['VITE_SITE_VERIFICATIONS']?.split(',') ?? [];
  const tags: HtmlTagDescriptor[] = [
    ...proofs.map((content) => ({ tag: 'meta', attrs: { name: 'google-site-verification', content: content.trim() } })),
    ...(appLink ? [{ tag: 'link', attrs: { rel: 'alternate', href: appLink } }] : []),
    ...(shell ? [{ tag: 'script', attrs: { src: shell } }] : []),
  ];
  return tags.map((tag) => ({ ...tag, injectTo: 'head' }));
}

/** What every brand begins with. So the browser asks for it while it still reads the page; the phone app has its files. */
const firstFiles = ({ files }: FirstLoads, env: Record<string, string | undefined>): HtmlTagDescriptor[] =>
  env['VITE_PHONE_BRIDGE_SCRIPT']
    ? []
    : files.map((href) => ({ tag: 'link', attrs: { rel: 'preload', as: 'fetch', crossorigin: '', href } }));

function hostingPage(): Plugin {
  let env: Record<string, string | undefined>;
  return {
    name: 'hosting-page',
    configResolved: (config) => void (env = config.env),
    async transformIndexHtml(page, { bundle }) {
      const plan = await planFirstLoads(bundle);
      return {
        // The page's own script starts the application, since a tag would ask for it only once.
        html: bundle ? page.replace(/<script type="module"[^>]*><\/script>/, '') : page,
        tags: [
          ...firstFiles(plan, env),
          ...deploymentTags(env),
          { tag: 'script', children: await startUpScript(plan), injectTo: 'body-prepend' },
        ],
      };
    },
  };
}

/** Lists which sources each script holds, for `scripts/size.mjs`: the manifest names no source of a shared script. */
const contents = (): Plugin => ({
  name: 'contents',
  generateBundle(_options, bundle) {
    const scripts = Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? [file] : []));
    const sources = scripts.map(({ fileName, moduleIds }) => [fileName, moduleIds.map((id) => relative('.', id))]);
    this.emitFile({
      type: 'asset',
      fileName: '.vite/sources.json',
      source: JSON.stringify(Object.fromEntries(sources)),
    });
  },
});

/** Whether a module is one of these or imported by one, whatever stands between. */
function isPartOf(roots: string[]) {
  const known = new Map<string, boolean>();
  return function isPart(id: string, graph: Rolldown.ChunkingContext): boolean {
    if (!known.has(id)) {
      known.set(id, false);
      const importers = graph.getModuleInfo(id)?.importers ?? [];
      known.set(id, roots.some((root) => id.endsWith(root)) || importers.some((importer) => isPart(importer, graph)));
    }
    return known.get(id)!;
  };
}

/**
 * The first pages of a phone shop would come in forty scripts, and browsers ask for six at a time. A few compress better,
 * too: what every shop needs, and the template itself; then the same of the home page.
 * The start-up script stays alone, to report what fails after it.
 */
function firstPageScripts(): Rolldown.CodeSplittingGroup {
  const isFirstPage = isPartOf(firstPage);
  const isHomePage = isPartOf(['/HomeWrapper-gt2.vue']);
  const isOldPricing = isPartOf(['/pricing/generation1/index.ts']);
  const isStartUp = isPartOf(['src/main.ts']);
  return {
    debugName: 'first page',
    name(id, graph) {
      if (isStartUp(id, graph)) return null;
      if (isFirstPage(id, graph)) return isOfTemplate(id) ? 'gt2' : 'start';
      if (isHomePage(id, graph)) return isOfTemplate(id) ? 'gt2-home' : 'forms';
      return isOldPricing(id, graph) ? 'pricing' : null;
    },
    includeDependenciesRecursively: false,
  };
}

/** What the JSON editor is built on, for `JsonEditor.vue` to begin one by one. */
const jsonEditorScripts: Rolldown.CodeSplittingGroup[] = [
  // The editor of formatted texts needs this, too, and nothing else of them.
  { name: 'key-names', test: /node_modules\/w3c-keyname\// },
  { name: 'text-editor', test: /node_modules\/(@codemirror|@lezer)\// },
  {
    name: 'json-tools',
    test: /node_modules\/(immutable-json-patch|lodash-es|jsonpath-plus|@jsonquerylang|@fortawesome)\//,
  },
];

/** Browser tests run against the built site: it must be there, and not yesterday's. */
const builtSite = 'scripts/site.mjs';

const speedTests = ['e2e/speed.*.test.ts'];

/** The speed tests, where everything may take so many times as long as it should. */
const speedProject = (name: string, tolerance: number) => ({
  extends: true as const,
  test: {
    name,
    globalSetup: builtSite,
    include: speedTests,
    env: { TOLERANCE: `${tolerance}` },
    testTimeout: 120_000,
    maxWorkers: 1,
  },
});

/** What the page's first scripts have brought is there, whatever else is loaded on demand: nobody need name it again. */
const isThere = (script: string): boolean => /\/(index|rolldown-runtime|start)-/.test(script);

/** What the build asks of the module that it puts around imports. The second name is for those whose result is used at once. */
const aroundImports = `
import { loadPart } from '@/platform/loadPart';
export const __vitePreload = loadPart;
export const __vitePreloadThunk = (load, files) => loadPart(load, files).then((use) => use?.());
`;

/** Each import on demand goes through `loadPart`, which gets the addresses of the part's script and of its styles. */
function partsOnDemand(): Plugin & { filesOf: ResolveModulePreloadDependenciesFn } {
  let written: Rolldown.OutputBundle = {};
  return {
    name: 'parts-on-demand',
    enforce: 'pre',
    load: (id) => (id === '\0vite/preload-helper.js' ? aroundImports : null),
    // Scripts are changed after they were named, by what stands in this file: browsers keep a name's content for ever.
    augmentChunkHash: () => readFileSync('vite.config.ts', 'utf8'),
    generateBundle: (_options, bundle) => void (written = bundle),
    // A part that is nothing but style has no script in the end.
    filesOf(file, _parts, { hostType }) {
      // The page's own script names its files itself.
      if (hostType === 'html') return [];
      const script = written[file];
      return script?.type === 'chunk' && script.moduleIds.some((id) => !id.endsWith('.css')) ? [file] : [];
    },
  };
}
const onDemand = partsOnDemand();

/** Lets each part that is loaded on demand ask at once for what its scripts would ask for one after the other. */
const ownParts = (): Plugin => ({
  name: 'own-parts',
  // Before that, there are scripts that hold nothing but style.
  enforce: 'post',
  generateBundle(_options, bundle) {
    const importsOf = (file: string): string[] => {
      const script = bundle[file];
      return script?.type === 'chunk' ? script.imports.filter((one) => !isThere(one)) : [];
    };
    for (const script of Object.values(bundle)) {
      if (script.type !== 'chunk' || !script.isDynamicEntry) continue;
      const parts = new Set([script.fileName]);
      for (const part of parts) importsOf(part).forEach((one) => parts.add(one));
      for (const part of [script.fileName, ...script.imports]) parts.delete(part);
      script.code += [...parts].map((part) => `import"./${basename(part)}";`).join('');
    }
  },
});

export default defineConfig({
  plugins: [
    vue({
      template: {
        // Picture addresses such as /images/… belong to the server: the build leaves them as they are.
        transformAssetUrls: { includeAbsolute: false },
        compilerOptions: { nodeTransforms: [wrapChangingTexts] },
      },
    }),
    vuetify(),
    hostingPage(),
    contents(),
    onDemand,
    ownParts(),
  ],
  resolve: { alias },
  // Every component of ours uses `setup`.
  define: { __VUE_OPTIONS_API__: false },
  build: {
    manifest: true,
    modulePreload: { polyfill: false, resolveDependencies: onDemand.filesOf },
    rolldownOptions: {
      optimization: { inlineConst: { mode: 'all' } },
      output: { codeSplitting: { groups: [firstPageScripts(), ...jsonEditorScripts] } },
    },
  },
  // Its plug-in names each control only as a page needs it: to prepare one more, the page would be loaded anew each time.
  optimizeDeps: { exclude: ['vuetify'] },
  server: { proxy: { '/api': server, '/images': server } },
  test: {
    // On a busy machine a server or a browser takes its time to begin and to end, too. It holds for all projects.
    hookTimeout: 60_000,
    projects: [
      {
        extends: true,
        test: {
          name: 'client',
          testTimeout: 60_000,
          environment: 'jsdom',
          include: ['src/**/*.test.ts'],
          setupFiles: ['vitest.setup.ts'],
          server: { deps: { inline: ['vuetify'] } },
        },
      },
      { extends: true, test: { name: 'server', include: ['server/**/*.test.ts'], testTimeout: 60_000 } },
      {
        extends: true,
        // A few browsers at a time: more of them only wait for each other. On a busy machine all of it takes its time.
        test: {
          name: 'e2e',
          // Each file has a browser and a server of its own; our modules need no second loading.
          isolate: false,
          globalSetup: builtSite,
          include: ['e2e/**/*.test.ts'],
          exclude: speedTests,
          testTimeout: 180_000,
          expect: { poll: { timeout: 20_000 } },
          maxWorkers: 6,
        },
      },
      // Each with the machine to itself, or it measures its neighbours. What is too slow for `npm run bench` is still
      // no fault; three times that is, on any machine.
      speedProject('speed', 3),
      speedProject('goals', 1),
    ],
  },
});
