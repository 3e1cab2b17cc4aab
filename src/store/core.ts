/**
 * The central store: Vuex semantics on Vue's reactivity.
 * One name space for all modules; a name that several modules handle runs every handler, in module order.
 * A name that no module handles does nothing: shared screens also use names that only some tenants' modules have.
 */
import { computed, effectScope, inject, reactive, watch } from 'vue';
import type { App, ComputedRef, EffectScope, InjectionKey, WatchHandle } from 'vue';

/** Filled by `contracts/` through declaration merging: one line per module, getter, mutation and action. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoreState {}
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoreGetters {}
/** Mutation name -> payload type (`void` for none). */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoreMutations {}
/** Action name -> function of its payload. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface StoreActions {}

type Args<P> = [P] extends [void] ? [payload?: undefined] : undefined extends P ? [payload?: P] : [payload: P];
export type ActionPayload<K extends keyof StoreActions> = StoreActions[K] extends (payload: infer P) => unknown
  ? P
  : void;
export type ActionResult<K extends keyof StoreActions> = StoreActions[K] extends (payload: never) => infer R
  ? Awaited<R>
  : unknown;

export interface Commit {
  <K extends keyof StoreMutations>(type: K, ...args: Args<StoreMutations[K]>): void;
}
export interface Dispatch {
  <K extends keyof StoreActions>(type: K, ...args: Args<ActionPayload<K>>): Promise<ActionResult<K>>;
}

export interface ActionContext<S = object> {
  readonly state: S;
  readonly rootState: StoreState;
  readonly getters: StoreGetters;
  readonly commit: Commit;
  readonly dispatch: Dispatch;
}

export interface StoreModule<S extends object> {
  state: S | (() => S);
  getters?: { [K in keyof StoreGetters]?: (state: S, getters: StoreGetters, rootState: StoreState) => StoreGetters[K] };
  mutations?: { [K in keyof StoreMutations]?: (state: S, payload: StoreMutations[K]) => void };
  actions?: {
    [K in keyof StoreActions]?: (
      context: ActionContext<S>,
      payload: ActionPayload<K>,
    ) => ActionResult<K> | Promise<ActionResult<K>>;
  };
}

/** Keeps the state type of a module literal while checking its handlers against the interfaces above. */
export function defineModule<S extends object>(module: StoreModule<S>): StoreModule<S> {
  return module;
}

type NamesOfEveryStore = { [K in keyof StoreState]-?: undefined extends StoreState[K] ? never : K }[keyof StoreState];
/** A module for each state that the contracts name, but for those of single tenants and `Others`. */
export type ModulesOfEveryStore<Others extends keyof StoreState = never> = {
  [K in Exclude<NamesOfEveryStore, Others>]: StoreModule<StoreState[K]>;
};

export type AnyModule = StoreModule<any>; // eslint-disable-line @typescript-eslint/no-explicit-any
type Handler = { module: string; run: (payload: unknown) => unknown };
export interface MutationRecord {
  type: string;
  payload: unknown;
  /** The modules that handled it. */
  modules: string[];
}
export type Plugin = (store: Store) => void;

export interface StoreOptions {
  modules: Record<string, AnyModule>;
  strict?: boolean;
  plugins?: Plugin[];
  /**
   * Where a change outside a mutation is reported; the default is an unhandled rejection, which the page's
   * global reporter sees and which fails a Vitest run. Never throw here: Vue 3.6 keeps a broken queue after it.
   */
  onStrictError?: (error: Error) => void;
}

export class Store {
  readonly getters: StoreGetters = Object.create(null) as StoreGetters;
  readonly #state = reactive<Record<string, object>>({});
  readonly #scope: EffectScope = effectScope(true);
  readonly #mutations = new Map<string, Handler[]>();
  readonly #actions = new Map<string, Handler[]>();
  readonly #subscribers = new Set<(mutation: MutationRecord, state: StoreState) => void>();
  readonly #moduleListeners = new Set<(name: string) => void>();
  readonly #initialStates = new Map<string, () => object>();
  #strictWatch: WatchHandle | undefined;

  constructor(options: StoreOptions) {
    for (const [name, module] of Object.entries(options.modules)) this.registerModule(name, module);
    if (options.strict) this.#enableStrictMode(options.onStrictError);
    options.plugins?.forEach((plugin) => plugin(this));
  }

  get state(): StoreState {
    return this.#state as unknown as StoreState;
  }

  registerModule<S extends object>(name: string, module: StoreModule<S>): void {
    const { state } = module;
    this.#initialStates.set(name, typeof state === 'function' ? (state as () => S) : () => state);
    this.#mutate(() => void (this.#state[name] = this.initialState(name)));
    const local = () => this.#state[name] as S;
    const add = (table: Map<string, Handler[]>, type: string, run: Handler['run']) =>
      table.set(type, [...(table.get(type) ?? []), { module: name, run }]);

    for (const [type, fn] of Object.entries(module.mutations ?? {})) {
      add(this.#mutations, type, (payload) => (fn as (s: S, p: unknown) => void)(local(), payload));
    }
    // eslint-disable-next-line @typescript-eslint/no-this-alias
    const store = this;
    const context: ActionContext<S> = {
      get state() {
        return local();
      },
      get rootState() {
        return store.state;
      },
      getters: this.getters,
      commit: this.commit,
      dispatch: this.dispatch,
    };
    for (const [type, fn] of Object.entries(module.actions ?? {})) {
      add(this.#actions, type, (payload) => (fn as (c: ActionContext<S>, p: unknown) => unknown)(context, payload));
    }
    for (const [key, fn] of Object.entries(module.getters ?? {})) {
      if (key in this.getters) throw new Error(`[store] duplicate getter: ${key}`);
      const getter = fn as (s: S, g: StoreGetters, r: StoreState) => unknown;
      const value = this.#scope.run(() =>
        computed(() => getter(local(), this.getters, this.state)),
      ) as ComputedRef<unknown>;
      Object.defineProperty(this.getters, key, { enumerable: true, get: () => value.value });
    }
    this.#moduleListeners.forEach((listener) => listener(name));
  }

  /** A module's state as it is before anything has happened, made anew. */
  initialState(name: string): object {
    return reactive(this.#initialStates.get(name)!());
  }

  /** Calls for every module that is registered from now on. */
  onModule(listener: (name: string) => void): void {
    this.#moduleListeners.add(listener);
  }

  readonly commit: Commit = (type: string, payload?: unknown) => {
    const handlers = this.#mutations.get(type);
    if (!handlers) return;
    try {
      this.#mutate(() => handlers.forEach((handler) => handler.run(payload)));
    } finally {
      // Also after a mutation that raised: what it had changed by then stays in the state.
      const mutation = { type, payload, modules: handlers.map((handler) => handler.module) };
      [...this.#subscribers].forEach((subscriber) => subscriber(mutation, this.state));
    }
  };

  readonly dispatch = (async (type: string, payload?: unknown) => {
    const handlers = this.#actions.get(type);
    if (!handlers) return;
    return handlers.length > 1
      ? Promise.all(handlers.map((handler) => handler.run(payload)))
      : handlers[0]!.run(payload);
  }) as Dispatch;

  /** Called after every mutation. */
  subscribe(subscriber: (mutation: MutationRecord, state: StoreState) => void): () => void {
    this.#subscribers.add(subscriber);
    return () => this.#subscribers.delete(subscriber);
  }

  /** For plug-ins that restore saved state: the one sanctioned write beside the mutations. */
  patchState(patch: (state: StoreState) => void): void {
    this.#mutate(() => patch(this.state));
  }

  install(app: App): void {
    app.provide(storeKey, this);
    app.config.globalProperties.$store = this;
  }

  #committing = false;

  /** Pausing the watcher makes a mutation cost one walk over the state, not one per write. */
  #mutate(change: () => void): void {
    const outer = this.#committing;
    this.#committing = true;
    if (!outer) this.#strictWatch?.pause();
    try {
      change();
    } finally {
      if (!outer) this.#strictWatch?.resume();
      this.#committing = outer;
    }
  }

  #enableStrictMode(report = (error: Error): void => void Promise.reject(error)): void {
    this.#scope.run(() => {
      this.#strictWatch = watch(
        this.#state,
        () => {
          if (!this.#committing) report(new Error('[store] state changed outside a mutation'));
        },
        { deep: true, flush: 'sync' },
      );
    });
  }
}

export const storeKey: InjectionKey<Store> = Symbol('store');

export function useStore(): Store {
  const store = inject(storeKey);
  if (!store) throw new Error('[store] not installed');
  return store;
}

declare module 'vue' {
  interface ComponentCustomProperties {
    $store: Store;
  }
}
