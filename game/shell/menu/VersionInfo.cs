namespace WrackleGame;

/// <summary>Shows the version in place of "%VERSION%".</summary>
public sealed class VersionInfo : Component
{
    protected override void OnStarted()
    {
        var label = Get<Label>()!;
        label.Text = label.Text.Replace("%VERSION%", "v" + App.Version);
    }
}
