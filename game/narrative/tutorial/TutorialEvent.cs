namespace WrackleGame;

/// <summary>About one page of the lessons.</summary>
public sealed class TutorialEvent(GameEventType type, TutorialID id) : GameEvent(type)
{
    public TutorialID Id => id;

    public static void Dispatch(GameEventType type, TutorialID id) => new TutorialEvent(type, id).Dispatch();
}
