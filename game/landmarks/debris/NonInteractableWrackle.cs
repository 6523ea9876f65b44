using System.Collections;

namespace WrackleGame;

/// <summary>Debris that is only seen: beyond the town's reach, or flying from a shelf into a drifter's hands.</summary>
public sealed class NonInteractableWrackle : WrackleBehaviour
{
    Renderer? _renderer;
    float _compositionProgress;

    public override bool Interactable => false;

    protected override bool RidesWaves => true;

    protected override void OnLateFrame()
    {
        if (_renderer.Exists() && _renderer.IsVisible) Rider!.Queue();
    }

    public override void InitializeComposition(CompositionInventory composition) => ShowProgress(composition.ReturnProgress());

    /// <summary>It shows only how much is left, so the items themselves need not exist yet.</summary>
    public void ShowProgress(float progress)
    {
        VisualPrefab.SetProgress(_compositionProgress = progress);
        _renderer = GetInChildren<Renderer>();
    }

    public override void Throw(ThrowProperties throwProperties)
    {
        Rider!.Stop();
        StartRoutine(FlyAndVanish(throwProperties));
    }

    public override float ReturnCompositionProgress() => _compositionProgress;

    IEnumerator FlyAndVanish(ThrowProperties flight)
    {
        yield return ThrowMovement(flight);
        WracklePool.Instance.Release(this);
    }
}
