namespace WrackleGame;

/// <summary>The flight of an item's look from its holder to an inventory. Pooled: whoever plays it disposes of it once.</summary>
public sealed class ThrowProperties : IDisposable
{
    static readonly PerScene<Queue<ThrowProperties>> Instances = new(() => []);

    public string Name { get; set; } = "";

    public WrackleProperties? WrackleProperties { get; set; }

    public Vector3 StartPosition { get; set; }

    /// <summary>Where it flies when there is no <see cref="TargetTransform"/>.</summary>
    public Vector3 TargetPosition { get; set; }

    public Transform? TargetTransform { get; set; }

    public float Duration { get; set; } = 0.5f;

    /// <summary>The look can't be selected or salvaged.</summary>
    public bool VisualsOnly { get; set; } = true;

    /// <summary>It grows on the way; otherwise it shrinks.</summary>
    public bool ScaleUp { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public float MaximumScale { get; set; } = 1.2f;

    public float MinimumScale { get; set; } = 0.2f;

    public static ThrowProperties ReturnInstance() => Instances.Value.TryDequeue(out var free) ? free : new();

    public static ThrowProperties ReturnTransferProperties(
        Item item, Inventory targetInventory, SubInventoryType targetSubInventory)
    {
        var flight = ReturnInstance();
        flight.Name = item.Properties.Name;
        flight.WrackleProperties = item.Properties.WrackleProperties;
        flight.ScaleUp = targetInventory.Type != InventoryType.Agent;
        flight.TargetTransform = targetInventory.ReturnDropOffTarget(targetSubInventory);
        flight.StartPosition = (item.Owner.Exists() ? item.Owner.Transform : flight.TargetTransform).Position;
        flight.Rotation = RandomRotation();
        return flight;
    }

    public void Dispose() => Instances.Value.Enqueue(this);

    // Shoemake's method: every orientation is equally likely.
    static Quaternion RandomRotation()
    {
        var share = Dice.Shared.Fraction();
        var (sinA, cosA) = MathF.SinCos(Dice.Shared.Fraction() * MathF.Tau);
        var (sinB, cosB) = MathF.SinCos(Dice.Shared.Fraction() * MathF.Tau);
        var (a, b) = (MathF.Sqrt(1 - share), MathF.Sqrt(share));
        return new(a * sinA, a * cosA, b * sinB, b * cosB);
    }
}
