using Keel;

namespace WrackleGame;

/// <summary>Shows each sample control once in every look, a row for each.</summary>
public sealed class LooksTable : UiElement
{
    [Authored] Template[] _samples = [];
    [Authored] Template _heading = null!;

    readonly List<(Selectable Control, Look Look)> _shown = [];

    protected override void OnCreated()
    {
        foreach (var look in Enum.GetValues<Look>())
            _heading.Root.Instantiate(Transform).GetInChildren<Label>()!.Term = new($"Show_{look}");
        foreach (var sample in _samples)
            foreach (var look in Enum.GetValues<Look>())
                foreach (var control in sample.Root.Instantiate(Transform).GetAllInChildren<Selectable>())
                    _shown.Add((control, look));
    }

    protected override void OnStarted()
    {
        foreach (var (control, look) in _shown)
        {
            // They are pictures of controls: only the normal and the disabled ones can be used.
            if (look == Look.Disabled) control.Interactable = false;
            else if (look != Look.Normal) control.Navigation = new(NavigationMode.None);
            if (control.TargetGraphic is Image box) box.Look = look;
        }
    }
}
