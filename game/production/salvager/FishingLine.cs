namespace WrackleGame;

/// <summary>From the tip of a rod in a drifter's hand to its float, which lies on the water that the drifter faces.</summary>
public sealed class FishingLine : Component
{
    /// <summary>From the angler to the float.</summary>
    const float Length = 4;

    [Authored] LineRenderer _line = null!;
    [Authored] Transform _tip = null!, _float = null!;

    /// <summary>Where the float lies when an angler stands and looks like this.</summary>
    public static Vector3 ReturnFloatPosition(Transform angler) => angler.Position + angler.Forward * Length;

    protected override void OnLateFrame()
    {
        if (GetInParents<AnimationTools>() is not { } angler) return;
        var place = ReturnFloatPosition(angler.Transform);
        _float.Position = place.SetY(Waves.ShownHeightAt(place.X, place.Z));
        _float.Rotation = Quaternion.Identity;
        _line.SetPoints([_tip.Position, _float.Position]);
    }
}
