namespace WrackleGame;

/// <summary>The ring on the water that shows how far a cable reaches, while one is laid or a pole is placed.</summary>
public sealed class EnergyRangeCircleWaveHighlighter : CircleWaveHighlighter
{
    static readonly PerScene<EnergyRangeCircleWaveHighlighter?> Ring = new(() => null);

    [Authored] Color _radiusColor = Color.White;

    protected override void OnCreated()
    {
        Ring.Value = this;
        Hide();
    }

    public static void ShowAround(Vector3 position)
    {
        if (Ring.Value.OrNull() is not { } ring) return;
        ring.SceneObject.SetActive(true);
        ring.Initialize(BuildableSettings.Current.CableLinkRange, position.Leveled(), ring._radiusColor);
    }

    public static void Hide() => Ring.Value.OrNull()?.SceneObject.SetActive(false);
}
