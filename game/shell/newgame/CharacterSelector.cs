/*
 * Takes one card per inhabitant of the starting scenario and builds each card's stage below a
 * shared parent object. Every reroll leads back to ShowExpertise, which hands the descriptors of
 * the cards to the expertise panel.
 */
namespace WrackleGame;

/// <summary>The crew screen: a card for each of the drifters that a new town starts with.</summary>
public sealed class CharacterSelector : UiElement
{
    [Authored] ChildBehaviourCache<CharacterPreview> _previews = new();
    [Authored] CrewExpertisePanel _expertisePanel = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    /// <summary>Between the stages, so that no camera sees its neighbour's figure.</summary>
    [Authored] float _previewOffset = 10;
    [Authored] Vector3 _previewCameraParentPosition = new(0, -1000, 0);

    SceneObject? _cameraParent;

    public IReadOnlyList<CharacterPreview> AgentPreviews => _previews.Instances;

    /// <summary>
    /// The stages go with their parent. The cards keep their descriptors, from which NewGamePanel
    /// spawns the crew after it has switched this screen off.
    /// </summary>
    protected override void OnDisabled() => _cameraParent.OrNull()?.Destroy();

    public void Initialize()
    {
        SceneObject.SetActive(true);
        _cameraParent = new("StartMessage Camera Parent");
        _cameraParent.Transform.Position = _previewCameraParentPosition;
        for (var i = 0; i < GameSettings.Instance!.SessionSettings.StartingScenario.Inhabitants; i++)
        {
            var preview = _previews.Get(active: true);
            // With an offset of 10 the third stage stands at x = 20 below the parent.
            preview.Initialize(_cameraParent.Transform, Vector3.UnitX * _previewOffset * i);
            preview.Rerolled.Add(ShowExpertise);
        }
        ShowExpertise();
        _selectableGroup.Initialize(clearSelected: true);
    }

    void ShowExpertise() => _expertisePanel.Initialize([.. AgentPreviews.Select(preview => preview.AgentDescriptor)]);
}
