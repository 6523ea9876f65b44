namespace Keel;

/// <summary>A material that is laid over the finished image of the world, below the UI, while it is switched on.</summary>
public sealed class ScreenEffect : Asset
{
    static readonly PerProcess<List<ScreenEffect>> Active = new(() => []);

    [Authored] Material _material = null!;

    public static IReadOnlyList<ScreenEffect> All => Active.Value;

    public Material Material => _material;

    public void SetActive(bool active)
    {
        Active.Value.Remove(this);
        if (active) Active.Value.Add(this);
    }
}
