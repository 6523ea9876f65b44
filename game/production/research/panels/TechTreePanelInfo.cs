/*
 * Describes one node of the tech tree and offers to start or cancel its research. TechTreePanel
 * passes the chosen node to SetNode, which subscribes Refresh to that node's OnUpdated. The node
 * raises it after working out its own state, so Refresh can read Quest and CanStart from it.
 * Refresh rebuilds the whole box each time, and a press of the button goes back to the node's
 * OnInteract.
 */
namespace WrackleGame;

/// <summary>The box beside the tech tree: what the chosen node needs and grants, and the button that starts it.</summary>
public sealed class TechTreePanelInfo : UiElement
{
    [Authored] Label _title = null!;
    [Authored] SceneObject _unknownOverlay = null!;
    [Authored] ChildBehaviourCache<IconWithLabel> _requirementPrefab = new();
    [Authored] ChildBehaviourCache<TechTreePanelInfoUnlockable> _unlockablePrefab = new();
    [Authored] Button _button = null!;
    [Authored] Label _buttonText = null!;
    [Authored] TermRef _buttonTextResearch, _buttonTextCancel;

    /// <summary>Names the research that the button would interrupt.</summary>
    [Authored] Label _interruption = null!;
    [Authored] TermRef _interruptionText;

    /// <summary>A line for each node that must come first.</summary>
    [Authored] TermRef _dependencyText;
    /// <summary>Names the quest that waits for the node.</summary>
    [Authored] TermRef _questText;
    [Authored] Sprite _questIcon = null!, _unknownIcon = null!;
    [Authored] SceneObject _researchedMark = null!;

    /// <summary>What research waits for; it says nothing about a node that is known.</summary>
    [Authored] ResearchStatusLine _status = null!;

    /// <summary>Shown for the current research, whose gear turns, and for one that was left part of the way.</summary>
    [Authored] SceneObject _progress = null!;
    [Authored] ImageSegmentBar _progressBar = null!;
    [Authored] SceneObject _gear = null!;
    [Authored("researchingSound")] SoundEvent? _researchingGear_TonalEvent;

    TechTreePanelNode? _panelNode;

    protected override void OnCreated()
    {
        _button.Clicked.Add(() => _panelNode.OrNull()?.OnInteract());
        // Handed over as a function, so the obstacle is looked up when it is asked for and not
        // fixed at creation.
        _button.Get<NonInteractableTooltip>()!.ExactReason = () => _status.Obstacle;
    }

    /// <summary>
    /// UpdateButton, which otherwise stops the sound, runs only on a refresh, so a box that is
    /// hidden has to silence it here.
    /// </summary>
    protected override void OnDisabled() => TonalUIEventEmitter.StopEventReference(_researchingGear_TonalEvent);

    public void SetNode(TechTreePanelNode panelNode)
    {
        // Leaves the former node first, so that only the shown one refreshes the box; choosing the
        // same node again doesn't subscribe twice.
        _panelNode.OrNull()?.OnUpdated.Remove(Refresh);
        _panelNode = panelNode;
        panelNode.OnUpdated.Add(Refresh);
        Refresh();
    }

    void Refresh()
    {
        var node = _panelNode!.Node;
        _title.Text = node.GetNameUnknownified(TechTreePanelNode.UnknownCharacter);
        _unknownOverlay.SetActive(node.IsUnknown());
        _researchedMark.SetActive(node.IsUnlocked());
        // Must come before the line is activated, because its OnEnabled writes the text at once
        // and looks at Node.
        _status.Node = node;
        _status.SceneObject.SetActive(!node.IsUnlocked());
        UpdateRequirements(node);
        _unlockablePrefab.Reset();
        foreach (var unlockable in node.IsUnknown() ? [] : node.ShownUnlockables)
            _unlockablePrefab.Get(active: true).Initialize(unlockable);
        _unlockablePrefab.Trim();
        UpdateButton(node);
    }

    void UpdateRequirements(TechTreeNode node)
    {
        _requirementPrefab.Reset();
        // Stands first, whatever the state of the node, and counts as met so that it keeps the
        // normal colour.
        if (_panelNode!.Quest is { } quest)
            AddLine(_questIcon, _questText.Text.Replace("%NAME%", quest.Properties.QuestTitle.Text), isMet: true);
        if (!node.IsUnlocked())
        {
            foreach (var requirement in node.Requirements)
            {
                var isMet = requirement.IsMet();
                // A hidden requirement is left out only once it is met; while unmet it is listed,
                // since it holds the research up. The node's card leaves it out either way.
                if (isMet && requirement.Flags.HasFlag(TechTreeRequirementFlags.Hidden)) continue;
                AddLine(requirement.GetIcon(), requirement.GetText(), isMet);
            }
            // Only direct dependencies that are still missing get a line, and an unknown one
            // appears under a placeholder icon and name.
            foreach (var before in node.Dependencies.Where(before => !before.IsUnlocked()))
            {
                var icon = before.IsUnknown() ? _unknownIcon : before.Icon;
                var name = before.GetNameUnknownified(TechTreePanelNode.UnknownCharacter);
                AddLine(icon, _dependencyText.Text.Replace("%NAME%", name), isMet: false);
            }
        }
        _requirementPrefab.Trim();
    }

    void AddLine(Sprite? icon, string text, bool isMet) =>
        _requirementPrefab.Get(active: true).Initialize(icon, isMet ? text : $"<color=bad>{text}</color>");

    void UpdateButton(TechTreeNode node)
    {
        var isCurrent = Community.PlayerCommunity!.Research.IsCurrentResearch(node);
        // A known node with unmet requirements still shows the button, though it can't be pressed;
        // an unknown or finished one hides it.
        _button.SceneObject.SetActive(isCurrent || !node.IsUnlocked() && !node.IsUnknown());
        _button.Interactable = isCurrent || _panelNode!.CanStart;
        _buttonText.Term = isCurrent ? _buttonTextCancel : _buttonTextResearch;
        // Set only if a press would replace other research: with A under way and B startable, B's
        // box names A, while A's own box names nothing.
        var interrupted = isCurrent || !_button.Interactable ? null : Community.PlayerCommunity.Research.CurrentResearch;
        _interruption.SceneObject.SetActive(interrupted is not null);
        _interruption.Text = _interruptionText.Text.Replace("%NAME%", interrupted?.Name);
        // Progress alone isn't enough, as a finished node shows no bar. The gear below depends on
        // isCurrent instead, so research left half done has a bar but no gear.
        var isUnderWay = Community.PlayerCommunity.Research.TryResearchGetProgress(node, out var progress) && !node.IsUnlocked();
        _progress.SetActive(isUnderWay);
        _gear.SetActive(isCurrent);
        if (isUnderWay) _progressBar.SetValue(progress, node.Cost);
        // Needs a station at work, so the sound pauses while the current research stands still.
        var isHeard = isCurrent && Community.PlayerCommunity.Research.GetActiveResearchStationCount() > 0;
        if (isHeard) TonalUIEventEmitter.PlayEventReferenceUnique(_researchingGear_TonalEvent);
        else TonalUIEventEmitter.StopEventReference(_researchingGear_TonalEvent);
    }
}
