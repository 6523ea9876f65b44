namespace WrackleGame;

/// <summary>Shows how many there are by so many pictures.</summary>
public sealed class GroupPrefabDisplay : UiElement
{
    [Authored] SceneObject _prefab = null!;

    readonly List<SceneObject> _displays = [];

    public void Display(int amount)
    {
        while (_displays.Count < amount) _displays.Add(_prefab.Instantiate(Transform));
        for (var i = 0; i < _displays.Count; i++) _displays[i].SetActive(i < amount);
    }
}
