/*
 * Describes the store's back-office parts: food categories, ingredients, their links to products,
 * shops and the order control panel. Each part has a state record, getters that flatten it,
 * mutations that carry what was read, and actions that callers dispatch. Lists that are read over
 * time keep their progress beside the data, because an empty list alone can't tell "nothing there"
 * from "not read yet". Only types are declared, merged into the interfaces of `../core`.
 */
import type { Shop } from '@/domain/records/shop';
import type { FoodCategory } from '@/services/foodCategoryService';
import type { HttpResponse } from '@/services/http';
import type { Ingredient, ProductIngredient } from '@/domain/records/ingredient';

/**
 * Mutations take this as a partial record, so one filter can change without the others being
 * repeated.
 */
export interface OrderControlPanelData {
  orderSearch: string;
  /** "yyyy-MM-dd" */
  startDate: string;
  endDate: string;
  /** Never saved: typed again after a reload. */
  refundPassword: string;
  visibleColumns: string[];
  /**
   * Both sections must be given together, even in a partial update, because only the outer record
   * is partial.
   */
  openedSection: { conditionsSection: boolean; orderNumberSection: boolean };
  /** 0 = all tenants. */
  tenantSelected: number;
  paymentFilterSelected: string;
}

export interface FoodCategoriesState {
  foodCategories: FoodCategory[];
  /**
   * Partial, so it may be an empty record: check for an id before using it.
   */
  selectedFoodCategory: Partial<FoodCategory>;
}
export interface IngredientsState {
  ingredients: Ingredient[];
  /** How many are read so far. */
  skipCounter: number;
  selectedIngredientId?: number;
  /**
   * Kept apart from `readingFailed`, so a list that stopped early can be told from a complete one.
   */
  readingFinished: boolean;
  /** The list stands as far as it was read. */
  readingFailed: boolean;
}
export type ReadingState = 'loading' | 'loaded' | 'failed';
/** Of the links of one product or ingredient, and of all links. */
export interface LinksReading {
  /**
   * A missing key is a fourth case beside the three states, so don't treat it as "loaded".
   */
  filtered?: ReadingState;
  all?: ReadingState;
}
/**
 * Keeps the links of one product or ingredient apart from the full list, each with its own reading
 * state.
 */
export interface ProductsIngredientsState {
  productsIngredientsFiltered: ProductIngredient[];
  allProductsIngredients: ProductIngredient[];
  reading: LinksReading;
}
export interface ShopsState {
  shops: Shop[];
}
export interface OrderControlPanelState {
  orderControlPanel: OrderControlPanelData;
}

export type ProductsIngredientsQuery = {
  /** An ingredient's id, or a product's for "BY_PRODUCT_ID". */
  ingredientId?: number | string;
  /**
   * The type decides what `ingredientId` means: with "BY_PRODUCT_ID" and 7, product 7 is asked
   * for, not ingredient 7.
   */
  type?: 'BY_INGREDIENT_ID' | 'BY_PRODUCT_ID' | 'GET_ALL';
};

declare module '../core' {
  interface StoreState {
    foodCategories: FoodCategoriesState;
    ingredients: IngredientsState;
    productsIngredients: ProductsIngredientsState;
    shops: ShopsState;
    orderControlPanel: OrderControlPanelState;
  }
  // Several getters bear the name of a whole state part but give only its list: `foodCategories`
  // here is `foodCategories.foodCategories` in the state.
  interface StoreGetters {
    foodCategories: FoodCategory[];
    selectedFoodCategory: Partial<FoodCategory>;
    ingredients: Ingredient[];
    /** -1 = none. */
    selectedIngredientId: number | undefined;
    ingredientsReadingFinished: boolean;
    ingredientsReadingFailed: boolean;
    productsIngredients: ProductIngredient[];
    allProductsIngredients: ProductIngredient[];
    productsIngredientsReading: LinksReading;
    shops: Shop[];
    orderControlPanelSearch: string;
    orderControlPanelStartDate: string;
    orderControlPanelEndDate: string;
    orderControlPanelRefundPassword: string;
    orderControlPanelVisibleColumns: string[];
    orderControlPanelOpenedSection: OrderControlPanelData['openedSection'];
    orderControlPanelTenantSelected: number;
    orderControlPanelPaymentFilterSelected: string;
  }
  interface StoreMutations {
    REFRESH_FOOD_CATEGORIES: FoodCategory[];
    REFRESH_FOOD_CATEGORY: FoodCategory;
    REFRESH_INGREDIENTS: Ingredient[];
    REFRESH_INGREDIENTS_END_OF_READING: void;
    ADMIN_SET_SELECTED_INGREDIENT: number;
    ADMIN_ALL_INGREDIENTS_READ: boolean;
    INGREDIENTS_READING_FAILED: boolean;
    REFRESH_PRODUCTS_INGREDIENTS: ProductIngredient[];
    CACHE_ALL_PRODUCTS_INGREDIENTS: ProductIngredient[];
    /**
     * Either key can be left out, so the state of one list can be reported without naming the
     * other.
     */
    PRODUCTS_INGREDIENTS_READING: LinksReading;
    REFRESH_SHOPS: Shop[];
    /**
     * The type also admits undefined, so an implementation must cope with no data.
     */
    UPDATE_ORDER_CONTROL_PANEL_DATA: Partial<OrderControlPanelData> | undefined;
  }
  interface StoreActions {
    /** For callers outside. */
    refreshFoodCategories: () => void;
    /** For callers outside. */
    getFoodCategory: (category: { id: number; tenantId: number }) => void;
    /**
     * Takes the whole answer of a request, with a list inside, whereas `REFRESH_FOOD_CATEGORY`
     * takes one bare record.
     */
    refreshFoodCategory: (payload: { foodCategoryResponse: HttpResponse<{ data: FoodCategory[] }> }) => void;
    refreshIngredients: (payload?: { ingredientId?: number }) => void;
    setSelectedIngredient: (payload: { ingredientId?: number }) => void;
    /**
     * The new ingredient has no id yet; it comes back as `ingredientId`, not `id`.
     */
    createIngredient: (ingredient: Omit<Ingredient, 'id'>) => { ingredientId: number };
    updateIngredient: (ingredient: Ingredient) => void;
    deleteIngredient: (ingredient: Ingredient) => void;
    refreshProductsIngredients: (query: ProductsIngredientsQuery) => void;
    createNewProductIngredient: (link: ProductIngredient) => void;
    /**
     * The pair of ids names the link, so both are needed and nothing else of the record is.
     */
    deleteProductIngredient: (link: Pick<ProductIngredient, 'productId' | 'ingredientId'>) => void;
    refreshShops: (options?: { onlyActive?: boolean }) => void;
    /**
     * Only the id is required; the other fields may be just those that change.
     */
    updateShop: (shop: Partial<Shop> & { id: string }) => void;
    updateShopRefreshToken: (shopId: string) => void;
  }
}
