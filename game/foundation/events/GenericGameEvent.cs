namespace WrackleGame;

/// <summary>A payload that is used again for dispatch after dispatch, so that frequent events leave no garbage.</summary>
public abstract class GenericGameEvent<T>() : GameEvent(GameEventType.None) where T : GenericGameEvent<T>, new()
{
    static readonly PerProcess<T?> Shared = new(() => null);

    /// <summary>Fill it and dispatch it at once. A listener that asks for one during its dispatch gets one of its own.</summary>
    public static T ReturnInstance(GameEventType eventType)
    {
        var instance = Shared.Value ??= new T();
        if (instance.IsBeingDispatched) instance = new T();
        instance.EventType = eventType;
        return instance;
    }
}
