namespace WrackleGame;

public abstract class GameSetupPage : UiElement
{
    /// <summary>The player may go on.</summary>
    public virtual bool IsCompleted => true;

    /// <summary>False when there is nothing to choose here.</summary>
    public virtual bool Activate()
    {
        if (Enabled) SceneObject.SetActive(true);
        return Enabled;
    }

    /// <summary>The setup with this page's choice in it.</summary>
    public abstract GameSetup Apply(GameSetup setup);

    public void Deactivate() => SceneObject.SetActive(false);
}
