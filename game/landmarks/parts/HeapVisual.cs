namespace WrackleGame;

/// <summary>The look of a heap that is drawn in its landmark's model: the group of variants named after its category.</summary>
public sealed class HeapVisual : VisualPrefab
{
    public const string Full = "full", Half = "half";

    public override void SetProgress(float progress)
    {
        if (GetInParents<LandmarkSalvageable>()?.Category is not { } category) return;
        var variant = progress switch { > 0.5f => Full, > 0 => Half, _ => "" };
        GetInParents<LandmarkLayout>()?.Model.SetVariant(category.Name, variant);
    }
}
