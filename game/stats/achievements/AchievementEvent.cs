namespace WrackleGame;

/// <summary>News that only achievements wait for.</summary>
public sealed class AchievementEvent(GameEventType eventType) : GameEvent(eventType)
{
    public MoraleEffect? MoraleEffect { get; private init; }

    public static void Dispatch(GameEventType eventType, MoraleEffect effect) =>
        new AchievementEvent(eventType) { MoraleEffect = effect }.Dispatch();
}
