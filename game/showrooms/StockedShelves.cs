using Keel;

namespace WrackleGame;

/// <summary>Puts a model on every shelf of the model on this object.</summary>
public sealed class StockedShelves : Component
{
    [Authored] string[] _models = [];

    protected override void OnStarted()
    {
        foreach (var (i, shelf) in Get<ModelView>()!.Anchors("shelf").Index())
            new SceneObject("Goods", shelf).Add<ModelView>().ModelName = _models[i % _models.Length];
    }
}
