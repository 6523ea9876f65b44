namespace WrackleGame;

/// <summary>
/// A slot that is part of the building's own model: its variant group slot_1, slot_2 and so on is "empty", "working" or "done".
/// Particles below this object rise while it works.
/// </summary>
public sealed class RecipeVariantVisual : RecipeVisual
{
    ModelView? _model;
    string _group = "";

    public override void Initialize(QueuedRecipe queuedRecipe)
    {
        base.Initialize(queuedRecipe);
        var farm = queuedRecipe.Recipe!.Producer;
        (_model, _group) =
            (farm.Buildable.SpawnedVisual.Get<ModelView>(), $"slot_{farm.QueuedRecipes.IndexOf(queuedRecipe) + 1}");
    }

    public override void StartRecipe(float startProgress)
    {
        Show("working");
        // A loaded farm also shows the batches that rest.
        if (Batch.RecipeStage == QueuedRecipe.Stage.Producing) GetInChildren<Particles>()?.Play();
        else PauseRecipe();
    }

    public override void PauseRecipe() => GetInChildren<Particles>()?.Stop();

    public override void FinishRecipe()
    {
        Show("done");
        GetInChildren<Particles>()?.Stop();
    }

    public override void Repool()
    {
        Show("empty");
        base.Repool();
    }

    void Show(string variant)
    {
        if (_model.Exists() && _model.Layout.HasVariant(_group, variant)) _model.SetVariant(_group, variant);
    }
}
