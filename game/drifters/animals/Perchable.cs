using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A roof on which gulls without a home may sit: at its model's anchors called "perch".</summary>
public sealed class Perchable : BuildableExtendableBase
{
    static readonly PerScene<List<Perchable>> All = new(() => []);

    [Authored] ReservableAttachableSlots _perchSpots = new();

    public ReservableAttachableSlots PerchSpots => _perchSpots;

    /// <summary>Whoever sits here, or is on the way, must leave.</summary>
    public Signal Deconstructed { get; } = new();

    // The architect's stored buildings are switched off.
    bool IsAccessible => IsActiveAndEnabled && Buildable.BuildPhase == BuildPhase.Finished && _perchSpots.AreSlotsAvailable();

    public static bool TryReturnClosestPerchable(Vector3 position, [NotNullWhen(true)] out Perchable? perchable) =>
        (perchable = All.Value.Where(roof => roof.Exists() && roof.IsAccessible)
            .MinBy(roof => Vector3.DistanceSquared(roof.Transform.Position, position))).Exists();

    /// <summary>The roof whose place of that number is nearest.</summary>
    public static Perchable? ReturnPerchableAt(Vector3 position, int index) =>
        All.Value.Where(roof => roof.Exists() && index < roof._perchSpots.Count).MinBy(roof =>
            Vector3.DistanceSquared(roof._perchSpots.Parent!.ToWorld(roof._perchSpots.TransformData[index].Position), position));

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        _perchSpots.PlaceAtAnchors("perch");
    }

    public override void Finish(bool restored = false) => All.Value.AddUnique(this);

    public override void OnDeconstruct() => Remove();

    public override void Remove()
    {
        All.Value.Remove(this);
        SendBirdsUp();
    }

    public void SendBirdsUp() => Deconstructed.Raise();
}
