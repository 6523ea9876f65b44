namespace WrackleGame;

public sealed partial class Producer
{
    /// <summary>A recipe as one producer offers it, with the player's standing order for it.</summary>
    public sealed class Recipe(Producer producer, int index, ProductionRecipeProperties properties)
    {
        const int Continuous = -1;
        const int MaximumOrder = 99;

        IProductionRecipeBalancing _balancing = properties.GetBalancing();

        public Producer Producer => producer;
        public int Index => index;
        public ProductionRecipeProperties Properties => properties;

        /// <summary>The batches still wanted, those in the queue included. Below 0 the recipe is made without end.</summary>
        public int AmountToProduce
        {
            get;
            internal set
            {
                if (field == value) return;
                field = value;
                foreach (var product in ProducedItems)
                    ItemEvent.Dispatch(GameEventType.ProducerOrderChanged, product.ItemProperties);
                producer._queuedUpdated = true;
            }
        }

        /// <summary>The recipe keeps its turn instead of giving way to the next one.</summary>
        public bool IsPrioritized { get; set; }

        /// <summary>
        /// Why no batch of the recipe can be begun. While one is, the work goes on, and there is nothing to report.
        /// </summary>
        public Malfunction? Malfunction => IsAwaited && !IsUnderWay ? producer.FindObstacle(this) : null;

        /// <summary>One more batch is ordered, and has a place.</summary>
        public bool IsAwaited => producer.IsEnabled() && producer.HasFreePlace
            && (producer.IsFarm ? this == producer.SelectedRecipe : IsWaitingToBeQueued());

        public DrifterAttributes.AttributeType Attribute => properties.Attribute;
        public bool RequiresPerson => properties.RequiresPerson;
        public Activity Activity => properties.Activity;
        public QueuedRecipe.Stage ResetToStage => properties.ResetToStage;
        public IReadOnlyList<RecipeVisual> VisualPrefabs => properties.RecipeVisualPrefabs;
        public IReadOnlyList<CountedItemProperty> ProducedItems => properties.ProducedItems;
        public IReadOnlyList<CountedItemProperty> Ingredients => _balancing.RequiredItems;
        public float ProductionTime => _balancing.ProductionTime;
        public float ProductionExperience => _balancing.ProductionExperience;
        public float Pollution => _balancing.Pollution;
        public bool IsContinuous => AmountToProduce < 0;
        public bool IsOrderFull => AmountToProduce >= MaximumOrder;

        /// <summary>Another recipe here gives the same thing, so that the product doesn't tell which is meant.</summary>
        public bool SharesProduct =>
            producer.Recipes.Count(other => other.GetFirstProducedItemProperties() == GetFirstProducedItemProperties()) > 1;

        /// <summary>The town runs low on food or drink, and the recipe makes some.</summary>
        public bool IsMissed => IsMissedAs(Item.Tags.Food) || IsMissedAs(Item.Tags.Drink);

        /// <param name="tag">Food or drink.</param>
        public bool Makes(Item.Tags tag)
        {
            for (var i = 0; i < ProducedItems.Count; i++)
                if (ProducedItems[i].ItemProperties.HasAnyTag(tag)) return true;
            return false;
        }

        public bool IsUnlocked() => properties.IsUnlocked();

        /// <summary>Both recipes make the same of the same, if perhaps in other amounts.</summary>
        public bool IsLike(Recipe other) =>
            HaveSameKinds(ProducedItems, other.ProducedItems) && HaveSameKinds(Ingredients, other.Ingredients);

        public bool IsWaitingToBeQueued() => IsContinuous || AmountToProduce > GetQueuedCount();

        public int GetQueuedCount()
        {
            var count = 0;
            foreach (var batch in producer.QueuedRecipes)
                if (batch.Recipe == this) count++;
            return count;
        }

        /// <summary>
        /// How much of a kind the stores have for the recipe. What is made for ever leaves some logs there for the fires.
        /// </summary>
        public int CountFree(ItemProperties kind) => ResourceManager.CountAvailableItems(kind) - CountLeftToFires(kind);

        public int CountLeftToFires(ItemProperties kind) =>
            producer.IsFarm || IsContinuous ? ResourceManager.CountLeftToFires(kind) : 0;

        /// <summary>
        /// How much of a kind is reserved for the recipe's batches or brought already. A batch that was begun has used up its
        /// own.
        /// </summary>
        public int CountIngredientsInHand(ItemProperties kind)
        {
            var count = 0;
            foreach (var batch in producer.QueuedRecipes)
                if (batch.Recipe == this && !batch.IsBegun)
                    count += batch.RecipeItems.Count(item => item.Properties == kind);
            return count;
        }

        /// <summary>Makes the recipe for ever, or no longer. Returns whether it is now.</summary>
        public bool ToggleContinuous()
        {
            AmountToProduce = IsContinuous ? GetQueuedCount() : Continuous;
            return IsContinuous;
        }

        /// <summary>Ends the order: what is in the queue is still made, and nothing more.</summary>
        public void DisableContinuous() => AmountToProduce = GetQueuedCount();

        public void SetAmountToProduce(int amount) => AmountToProduce = Math.Clamp(amount, 0, MaximumOrder);

        public void IncreaseAmountToProduce(int amount) => SetAmountToProduce(AmountToProduce + amount);

        public void DecreaseAmountToProduce(int amount)
        {
            SetAmountToProduce(AmountToProduce - amount);
            if (AmountToProduce < GetQueuedCount()) producer.CancelLastQueuedRecipe(this);
        }

        public Sprite? GetIcon(ItemProperties kind) => properties.ReturnIcon(kind);

        public ItemProperties? GetFirstIngredientItemProperties() => Ingredients is [var first, ..] ? first.ItemProperties : null;

        public ItemProperties? GetFirstProducedItemProperties() => properties.ReturnFirstProducedItemProperties();

        /// <summary>How long a batch takes, in days, if the weather stays as it is.</summary>
        public string GetCurrentProductionTimeString() =>
            properties.Efficiency <= 0 ? "∞" : $"{ProductionTime / properties.Efficiency / TimeManager.CycleDuration:N2}";

        internal void UpdateBalancing() => _balancing = properties.GetBalancing();

        internal void Restore(ProducerPersistentData.Recipe record) =>
            (AmountToProduce, IsPrioritized) = (record.AmountToProduce, record.IsPrioritized);

        internal void OnQueuedRecipeRemoved(QueuedRecipe batch)
        {
            if (batch.RecipeStage != QueuedRecipe.Stage.WaitingToExportItems) DisableContinuous();
            else if (AmountToProduce > 0) AmountToProduce--;
        }

        bool IsUnderWay
        {
            get
            {
                foreach (var batch in producer.QueuedRecipes)
                    if (batch.Recipe == this && batch.RecipeStage != QueuedRecipe.Stage.WaitingToReserveItems) return true;
                return false;
            }
        }

        bool IsMissedAs(Item.Tags tag) => Makes(tag) && Provisions.AreLow(tag);

        static bool HaveSameKinds(IReadOnlyList<CountedItemProperty> some, IReadOnlyList<CountedItemProperty> others) =>
            some.Select(each => each.ItemProperties).ToHashSet().SetEquals(others.Select(each => each.ItemProperties));
    }
}
