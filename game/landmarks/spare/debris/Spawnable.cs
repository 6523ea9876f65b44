namespace WrackleGame;

/// <summary>Tells why its piece of debris has gone. Without a piece it is a sign, which goes when it is out of range.</summary>
public sealed class Spawnable : Component
{
    public enum EventType { Salvaged = 0, OutOfRange = 1, Unloaded = 2 }

    WrackleBehaviour? _wrackle;
    Predicate<Transform> _isInRange = _ => true;

    public Signal<Spawnable, EventType> Gone { get; } = new();

    public void Initialize(WrackleBehaviour? wrackle, Predicate<Transform> isInRange) =>
        (_wrackle, _isInRange) = (wrackle, isInRange);

    protected override void OnFrame()
    {
        if (_wrackle is not { } && !_isInRange(Transform)) SceneObject.Destroy();
    }

    protected override void OnDestroyed() => Gone.Raise(this, (_wrackle, _isInRange(Transform)) switch
    {
        ({ } piece, _) when piece.ReturnCompositionProgress() == 0 => EventType.Salvaged,
        (_, false) => EventType.OutOfRange,
        ({ }, true) => EventType.Unloaded,
        _ => EventType.Salvaged,
    });
}
