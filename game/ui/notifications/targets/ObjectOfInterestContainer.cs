namespace WrackleGame;

/// <summary>The things that a warning is about. Each click goes on to the next.</summary>
public sealed class ObjectOfInterestContainer
{
    readonly List<INotificationObjectOfInterest> _objectsOfInterest = [];
    int _lastSelectedObject;

    public IReadOnlyList<INotificationObjectOfInterest> ObjectsOfInterest => _objectsOfInterest;

    /// <summary>False when one that stands for the same thing is listed.</summary>
    public bool AddObjectOfInterest(INotificationObjectOfInterest objectOfInterest) =>
        ReturnObjectOfInterest(objectOfInterest) is null && _objectsOfInterest.AddUnique(objectOfInterest);

    public INotificationObjectOfInterest? ReturnObjectOfInterest(INotificationObjectOfInterest objectOfInterest) =>
        _objectsOfInterest.Find(listed => listed.IsMatch(objectOfInterest));

    /// <summary>For a destroyed object, any target whose object is gone.</summary>
    public INotificationObjectOfInterest? ReturnObjectOfInterest(SceneObject sceneObject) =>
        _objectsOfInterest.Find(listed => listed.SceneObjectOfInterest == sceneObject.OrNull());

    public bool RemoveObjectOfInterest(SceneObject sceneObject) => RemoveObjectOfInterest(ReturnObjectOfInterest(sceneObject));

    public bool RemoveObjectOfInterest(INotificationObjectOfInterest? objectOfInterest)
    {
        if (objectOfInterest is null || ReturnObjectOfInterest(objectOfInterest) is not { } listed) return false;
        _objectsOfInterest.Remove(listed);
        _lastSelectedObject = _objectsOfInterest.Count == 0 ? 0 : _lastSelectedObject % _objectsOfInterest.Count;
        return true;
    }

    public void SelectObjectOfInterest()
    {
        if (_objectsOfInterest.Count == 0) return;
        var index = _lastSelectedObject % _objectsOfInterest.Count;
        _lastSelectedObject = index + 1;
        _objectsOfInterest[index].NotificationLeftClick();
    }
}
