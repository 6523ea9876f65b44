namespace WrackleGame;

/// <summary>The developer's hold on speed, time and what is drawn.</summary>
public sealed class GeneralDevTools : Component
{
    static readonly PerScene<GeneralDevTools?> Current = new(() => null);

    [Authored] Toggle? _resourceVisualToggle;

    /// <summary>Shelves show no items, to measure what they cost.</summary>
    public static bool ResourceVisualsDisabled => Current.Value.OrNull()?._resourceVisualToggle.OrNull() is { IsOn: false };

    protected override void OnCreated() => Current.Value = this;
}
