/**
 * A rule for the linter: nothing is used before it exists. The linter's own rule finds that from one line to the next, not
 * in a function that is called while what it needs still waits further down, as a list's `load` is.
 */

/** These call the functions that they are given before they return. */
const callsAtOnce =
  /^(use(Records|Statistics)|watchEffect|map|flatMap|filter|find(Last)?(Index)?|some|every|forEach|reduce|sort|toSorted|from)$/;
const isFunction = ({ type }) => /^(FunctionDeclaration|FunctionExpression|ArrowFunctionExpression)$/.test(type);

function functionAround({ parent }) {
  while (parent && !isFunction(parent)) parent = parent.parent;
  return parent ?? null;
}

export const earlyUse = {
  meta: { type: 'problem', schema: [], messages: { early: "'{{name}}' is used here before it exists." } },
  create({ report, sourceCode }) {
    const { scopeManager } = sourceCode;
    /** By function, the end of its first `await`: what stands behind it runs when all around the function exists. */
    const pauses = new Map();

    /** The call that runs a function: of itself, by its name, or one that it is given to, alone or in a record. */
    function callOf(node) {
      if (node.parent.callee === node) return node.parent;
      const given = node.parent.type === 'Property' ? node.parent.parent : node;
      const call = given.parent;
      if (call?.type !== 'CallExpression') return undefined;
      const name = call.callee.property?.name ?? call.callee.name;
      const [watched, , options] = call.arguments;
      const isImmediate = options && /immediate: true/.test(sourceCode.getText(options));
      const isWatched = name === 'watch' && (given === watched || isImmediate);
      return isWatched || callsAtOnce.test(name) ? call : undefined;
    }
    function usesOf(node) {
      const named = node.type === 'FunctionDeclaration' ? node : node.parent;
      const names = scopeManager.getDeclaredVariables(named).filter(({ defs }) => defs[0]?.node === named);
      return names.flatMap(({ references }) => references.map(({ identifier }) => identifier));
    }

    /** Where the function `home` stands when this runs for the first time. */
    function firstRun(node, home, seen = []) {
      const around = functionAround(node);
      if (around === home) return node.range[0];
      if (!around || seen.includes(around) || node.range[0] > pauses.get(around)) return Infinity;
      const calls = [around, ...usesOf(around)].map(callOf).filter(Boolean);
      return Math.min(...calls.map((call) => firstRun(call, home, [...seen, around])));
    }

    function check({ defs, name, references }) {
      const [definition] = defs;
      if (definition?.type !== 'Variable' || definition.parent.kind === 'var') return;
      const home = functionAround(definition.node);
      for (const { identifier, init, isTypeReference } of references) {
        if (init || isTypeReference || functionAround(identifier) === home) continue;
        if (firstRun(identifier, home) < definition.node.range[1])
          report({ node: identifier, messageId: 'early', data: { name } });
      }
    }

    return {
      AwaitExpression(node) {
        const around = functionAround(node);
        if (!pauses.has(around)) pauses.set(around, node.range[1]);
      },
      'Program:exit': () => scopeManager.scopes.forEach(({ variables }) => variables.forEach(check)),
    };
  },
};
