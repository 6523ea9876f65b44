/*
 * Forms one section of the quest log: Populate keeps the quests whose type is authored for the
 * section, in the order given, and replaces the earlier SubPages, which are empty until then.
 */
namespace WrackleGame;

/// <summary>A section of the quest log.</summary>
public sealed class QuestCategory : IPage, ICategoryPage
{
    [Authored] QuestType[] _questTypes = [];
    [Authored] TermRef _name;
    [Authored] Sprite? _icon;

    public IReadOnlyList<QuestType> QuestTypes => _questTypes;
    public IReadOnlyList<IPage> SubPages { get; private set; } = [];

    public string? ID => null;
    public string Name => _name.Text;
    public Sprite? Icon => _icon;
    public string? CompareString => null;

    public void Populate(List<Quest> quests) =>
        SubPages = quests.FindAll(quest => _questTypes.Contains(quest.Properties.QuestType));
}
