namespace WrackleGame;

/// <summary>Follows the last meal, until the next one or until one is missed.</summary>
public abstract class LastMealMoraleEffect : MoraleEffect
{
    [Serializable]
    public sealed class PersistentData(LastMealMoraleEffect effect) : BasePersistentData(effect)
    {
        public int LastFoodItemIndex = effect.LastFoodItem.GetPersistentIndex();
    }

    public ItemProperties? LastFoodItem { get; private set; }

    public override BasePersistentData ReturnPersistentData() => new PersistentData(this);

    public override void Restore(BasePersistentData persistentData)
    {
        if (persistentData is PersistentData { LastFoodItemIndex: >= 0 and var index }
            && PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind))
            SetLastFoodItem(kind);
    }

    protected override void Subscribe()
    {
        ListenToDrifter(GameEventType.AgentAteFood, news => SetLastFoodItem(news.ItemProperties));
        ListenToDrifter(GameEventType.AgentAteNoFood, _ => SetLastFoodItem(null));
    }

    protected virtual void Taste(ItemProperties? food) { }

    void SetLastFoodItem(ItemProperties? food)
    {
        var wasActive = IsActive();
        Taste(LastFoodItem = food);
        if (IsActive()) Activate();
        else if (wasActive) Deactivate();
    }
}

/// <summary>The drifter's favourite, or else the meal's quality.</summary>
public sealed class FoodMoraleEffect : LastMealMoraleEffect
{
    public sealed class Effect
    {
        [Authored] public int Modifier;
        [Authored] public TermRef Description;
        [Authored] public Sprite? Icon;
    }

    public sealed class QualityEffect
    {
        [Authored] public ItemQuality Quality = null!;
        [Authored] public Effect Effect = new();
    }

    [Authored] QualityEffect[] _qualityEffects = [];
    [Authored] Effect _favouriteEffect = new();

    Effect? _activeEffect;

    public override bool IsActive() => _activeEffect is not null;

    public override int ReturnModifier() => _activeEffect?.Modifier ?? 0;

    public override string ReturnDescription() => _activeEffect?.Description.Text ?? "";

    public override Sprite? ReturnSprite() => _activeEffect?.Icon;

    protected override void Taste(ItemProperties? food) =>
        _activeEffect = food is not null && food == _agent.Vitals.Hunger.Diet.Favourite?.ItemProperties
            ? _favouriteEffect
            : Array.Find(_qualityEffects, row => row.Quality == food?.Quality)?.Effect;
}

/// <summary>Meals of one quality.</summary>
public sealed class FoodEatenMoraleEffect : LastMealMoraleEffect
{
    [Authored] ItemQuality _itemQuality = null!;

    public override bool IsActive() => LastFoodItem?.Quality == _itemQuality;
}
