namespace WrackleGame;

/// <summary>Debris within reach that only rides the waves: the usual kind.</summary>
public sealed class NoCollisionBuoyantWrackle : Wrackle
{
    WaveRider? _rider;

    WaveRider Rider => _rider ??= new(Transform);

    protected override void OnLateFrame() => Rider.Queue();

    public override bool Initialize(WrackleProperties? properties, int visualPrefabIndex)
    {
        if (!base.Initialize(properties, visualPrefabIndex)) return false;
        Rider.Start();
        return true;
    }

    public override void Activate(Vector3 position, Transform? parent)
    {
        base.Activate(position, parent);
        Rider.Start();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        Rider.IsBuoyant = false;
    }

    public override void Throw(ThrowProperties throwProperties)
    {
        Rider.IsBuoyant = false;
        base.Throw(throwProperties);
    }
}
