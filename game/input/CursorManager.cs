namespace WrackleGame;

/// <summary>Decides what a press in the world does.</summary>
public sealed class CursorManager : SceneBehaviour
{
    public void Initialize() { }
}
