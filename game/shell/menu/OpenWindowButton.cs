namespace WrackleGame;

/// <summary>A button of a menu that opens one of its windows.</summary>
public sealed class OpenWindowButton : Component
{
    [Authored] PauseMenuWindow _window = null!;

    protected override void OnCreated() => Get<Button>()!.Clicked.Add(_window.Enable);
}
