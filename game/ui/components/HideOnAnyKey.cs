namespace WrackleGame;

/// <summary>Goes away at the first key or button.</summary>
public sealed class HideOnAnyKey : Component
{
    protected override void OnFrame()
    {
        foreach (var happened in Devices.Events)
            if (happened is KeyEvent { IsDown: true } or MouseButtonEvent { IsDown: true } or PadButtonEvent { IsDown: true })
                SceneObject.SetActive(false);
    }
}
