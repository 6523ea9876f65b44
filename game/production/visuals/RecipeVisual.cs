namespace WrackleGame;

/// <summary>What stands in a farm's slot while a batch ripens there. Progress is in seconds of production.</summary>
public abstract class RecipeVisual : Component
{
    protected QueuedRecipe Batch { get; private set; } = null!;

    public virtual void Initialize(QueuedRecipe queuedRecipe) => Batch = queuedRecipe;

    public abstract void StartRecipe(float startProgress);

    public virtual void UpdateRecipe(float progress) { }

    /// <summary>The work rests, and goes on with another start.</summary>
    public virtual void PauseRecipe() { }

    public abstract void FinishRecipe();

    public virtual void Repool() => PrefabPool.Repool(this);
}

/// <summary>A slot that shows one borrowed object at a time.</summary>
public abstract class RecipeObjectVisual : RecipeVisual
{
    SceneObject? _visual;

    public override void Repool()
    {
        Show(null);
        base.Repool();
    }

    protected void Show(SceneObject? template)
    {
        if (_visual.Exists()) PrefabPool.Repool(_visual);
        _visual = template.Exists() ? PrefabPool.GetInstance(template, Transform, worldPositionStays: false) : null;
    }
}

/// <summary>One object while it ripens, another when it is done.</summary>
public sealed class RecipePrefabVisual : RecipeObjectVisual
{
    [Authored] SceneObject? _startPrefab;
    [Authored] SceneObject? _finishedPrefab;

    public override void StartRecipe(float startProgress) => Show(_startPrefab);

    public override void FinishRecipe() => Show(_finishedPrefab);
}

/// <summary>The first ingredient as it looks on a shelf, and then the first product.</summary>
public sealed class RecipeStorageVisual : RecipeObjectVisual
{
    public override void StartRecipe(float startProgress) => ShowItem(Batch.ReturnFirstRequiredItemProperties());

    public override void FinishRecipe() => ShowItem(Batch.ReturnFirstProducedItemProperties());

    void ShowItem(ItemProperties? kind) => Show(kind?.StorageVisualPrefab.OrNull()?.SceneObject);
}
