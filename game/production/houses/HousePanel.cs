namespace WrackleGame;

/// <summary>The beds of a house, each with a list from which the player picks who sleeps in it.</summary>
public sealed class HousePanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<HouseSlot> _slots = new();

    House? _linkedHouse;

    public BuildablePanelElementId Id => BuildablePanelElementId.House;

    public bool Activate(Buildable buildable, bool finished)
    {
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _linkedHouse)) return false;
        SceneObject.SetActive(true);
        _linkedHouse.InhabitantsUpdated.Add(UpdateInhabitants);
        buildable.Community.AgentsUpdatedEvent.Add(UpdateInhabitants);
        UpdateInhabitants();
        return true;
    }

    public void Deactivate()
    {
        _linkedHouse.OrNull()?.InhabitantsUpdated.Remove(UpdateInhabitants);
        Community.PlayerCommunity?.AgentsUpdatedEvent.Remove(UpdateInhabitants);
        _linkedHouse = null;
        SceneObject.SetActive(false);
    }

    /// <summary>
    /// Without a drifter the bed is only emptied. Whoever makes room for another takes the bed that this one leaves, or else any.
    /// A bed that is still free then goes to the homeless.
    /// </summary>
    public void OnSlotUpdated(Agent? previousAgent, Agent? selectedAgent)
    {
        if (!_linkedHouse.Exists()) return;
        if (previousAgent.Exists()) _linkedHouse.RemoveAgent(previousAgent);
        if (selectedAgent.Exists())
        {
            var formerHouse = selectedAgent.ReservedHouse;
            formerHouse.OrNull()?.RemoveAgent(selectedAgent);
            _linkedHouse.AddAgent(selectedAgent);
            if (previousAgent.Exists())
                _linkedHouse.Buildable.Community.ReturnHouseList().OrderByDescending(house => house == formerHouse)
                    .FirstOrDefault(house => house.IsEnabled() && house.HasCapacity).OrNull()?.AddAgent(previousAgent);
            formerHouse.OrNull()?.TryFillCapacity();
        }
        UpdateInhabitants();
    }

    void UpdateInhabitants()
    {
        if (!_linkedHouse.Exists()) return;
        _slots.Reset();
        foreach (var sleeper in _linkedHouse.Inhabitants) _slots.Get(active: true).Initialize(_linkedHouse, sleeper);
        _slots.Trim();
    }
}

public sealed class HouseSlot : Txt_DropdownItemFormatter
{
    [Authored] Image _stateImage = null!;
    [Authored] Sprite _unoccupiedIcon = null!, _occupiedIcon = null!;

    /// <summary>As the list shows them, whoever has come or gone since.</summary>
    Agent[] _options = [];

    House _house = null!;
    Agent? _agent;

    public void Initialize(House house, Agent? agent)
    {
        (_house, _agent, _options) = (house, agent, [.. house.Buildable.Community.Agents]);
        Initialize(_options.Select(drifter => drifter.Name));
        SetSelectedIndexWithoutNotify(Array.IndexOf(_options, agent));
        _stateImage.Sprite = agent.Exists() ? _occupiedIcon : _unoccupiedIcon;
    }

    protected override void AddItem(DropdownItem item, int index) =>
        item.Toggle.Interactable = _options[index] == _agent || !_house.ReturnIsInhabitant(_options[index]);

    protected override void OnSelectedIndexChanged(int selectedIndex) =>
        GetInParents<HousePanel>()?.OnSlotUpdated(_agent, _options.IsValidIndex(selectedIndex) ? _options[selectedIndex] : null);
}
