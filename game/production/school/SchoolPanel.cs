namespace WrackleGame;

/// <summary>The school's books and seats.</summary>
public sealed class SchoolPanel : UiElement, IBuildablePanelElement
{
    [Authored] ItemCounterSlot _studyItemSlot = null!;
    [Authored] Image _remainingStudyTime = null!;
    [Authored] ChildBehaviourCache<SchoolPanelSlot> _slotCache = new();

    School? _school;
    int _books;

    public BuildablePanelElementId Id => BuildablePanelElementId.School;

    protected override void OnLateFrame()
    {
        if (!_school.Exists()) return;
        _remainingStudyTime.FillAmount = _school.CommunityResearch.RemainingStudyTimeNormalized();
        var books = Community.PlayerCommunity!.Inventory.ReturnCount(CommunityResearch.StudyItem);
        if (books != _books) _studyItemSlot.Initialize(CommunityResearch.StudyItem, _books = books, showCounter: true);
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _school)) return false;
        _books = -1;
        _school.OnCurrentDrifterUpdatedEvent.Add(UpdateStudentSlots);
        SceneObject.SetActive(true);
        UpdateStudentSlots();
        OnLateFrame();
        return true;
    }

    public void Deactivate()
    {
        _school.OrNull()?.OnCurrentDrifterUpdatedEvent.Remove(UpdateStudentSlots);
        _school = null;
        SceneObject.SetActive(false);
    }

    void UpdateStudentSlots()
    {
        _slotCache.Reset();
        for (var seat = 0; seat < _school!.SlotCount; seat++) _slotCache.Get(active: true).Initialize(_school.GetStudent(seat));
        _slotCache.Trim();
    }
}
