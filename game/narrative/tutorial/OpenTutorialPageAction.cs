/*
 * Opens the tutorial panel on the topic named in the building's properties, and is enabled only
 * while the selectable is alive and has a topic other than None.
 */
namespace WrackleGame;

public sealed class OpenTutorialPageAction : BuildableAction
{
    [Authored] ActionData _data;

    public override bool IsEnabled => Selectable is { IsAlive: true, Properties.TutorialPageID: not TutorialID.None };

    protected override ActionData Look => _data;

    public override void Trigger() =>
        GameManager.UIManager?.DisplayPanel(new TutorialPanel.TutorialIDContext(Building.Properties.TutorialPageID));
}
