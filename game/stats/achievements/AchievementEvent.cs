namespace WrackleGame;

/// <summary>News that only achievements wait for.</summary>
public sealed class AchievementEvent(GameEventType eventType) : GameEvent(eventType)
{
    public EnergyManualProducer? EnergyManualProducer { get; private init; }

    public MoraleEffect? MoraleEffect { get; private init; }

    public static void Dispatch(GameEventType eventType, EnergyManualProducer producer) =>
        new AchievementEvent(eventType) { EnergyManualProducer = producer }.Dispatch();

    public static void Dispatch(GameEventType eventType, MoraleEffect effect) =>
        new AchievementEvent(eventType) { MoraleEffect = effect }.Dispatch();
}
