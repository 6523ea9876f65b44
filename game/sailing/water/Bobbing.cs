namespace WrackleGame;

/// <summary>
/// For the look of something afloat. While a talk holds time, the thing itself is held too, but the waves roll on in the picture:
/// its look rides those.
/// </summary>
public sealed class Bobbing : Component
{
    protected override void OnLateFrame() => Show(Transform);

    /// <param name="look">Rests in the middle of its parent, which is what floats.</param>
    public static void Show(Transform look)
    {
        if (Waves.ShownAhead == default && look.LocalPosition.Y == 0) return;
        var (afloat, place) = (look.Parent!, look.Parent!.Position);
        look.LocalPosition = new(0, Waves.LiftAt(place.X, place.Z) / afloat.Scale.Y, 0);
    }
}
