namespace Client.Net;

/// <summary>
/// Decides when requests go out: a bounded number at a time, those of low priority last. Main thread only,
/// unless scripts turn the lock on.
/// </summary>
static class NetReqQueue
{
    /// <summary>A request of low priority needs that many free places more.</summary>
    const int KeptFree = 5;

    // Requests leave from the front. One is on at most one of the lists.
    static readonly LinkedList<NetReq> m_sending_request_linked_list = [];
    static readonly LinkedList<NetReq> m_waiting_request_linked_list = [];
    static readonly LinkedList<NetReq> m_low_priority_waiting_request_linked_list = [];

    static readonly Lock m_request_list_lock = new();
    static int MAX_SENDING_LIST_SIZE = 20;
    static int MAX_TOTAL_LIST_SIZE = 100_000;
    static int MAX_REQUEST_QUEUE_COUNT;          // the most that ever waited

    public static bool needNetReqQueueLock { get; set; }

    static int WaitingCount => m_waiting_request_linked_list.Count + m_low_priority_waiting_request_linked_list.Count;

    /// <summary>Sent ones stay until they are answered.</summary>
    public static LinkedList<NetReq> SendingList => m_sending_request_linked_list;

    public static void SetMaxSendingListSize(int size) => MAX_SENDING_LIST_SIZE = size;
    public static void SetMaxTotalListSize(int size) => MAX_TOTAL_LIST_SIZE = size;

    /// <summary>False when the lists are full.</summary>
    public static bool TryAddWaitingRequest(NetReq req, bool is_low_priority)
    {
        using var scope = Guard();
        if (!CanWaitRequest()) return false;
        (is_low_priority ? m_low_priority_waiting_request_linked_list : m_waiting_request_linked_list).AddLast(req);
        MAX_REQUEST_QUEUE_COUNT = Math.Max(MAX_REQUEST_QUEUE_COUNT, WaitingCount);
        return true;
    }

    /// <summary>Moves on what may be sent now.</summary>
    public static void CheckWaitingList()
    {
        using var scope = Guard();
        while (HaveWaitRequest() && CanSendRequest())
        {
            var from = m_waiting_request_linked_list.Count > 0 ? m_waiting_request_linked_list : m_low_priority_waiting_request_linked_list;
            var next = from.First!;
            from.Remove(next);
            m_sending_request_linked_list.AddLast(next);
        }
    }

    public static bool CanWaitRequest() => m_sending_request_linked_list.Count + WaitingCount <= MAX_TOTAL_LIST_SIZE;

    public static bool HaveWaitRequest() => WaitingCount > 0;

    public static bool CanSendRequest() =>
        m_sending_request_linked_list.Count + (m_waiting_request_linked_list.Count == 0 ? KeptFree : 0) < MAX_SENDING_LIST_SIZE;

    public static void RemoveSendRequest(int seq)
    {
        using var scope = Guard();
        // One that was taken back may still wait.
        _ = Remove(m_sending_request_linked_list, seq) || Remove(m_waiting_request_linked_list, seq) || Remove(m_low_priority_waiting_request_linked_list, seq);
    }

    static bool Remove(LinkedList<NetReq> list, int seq)
    {
        for (var node = list.First; node != null; node = node.Next)
        {
            if (node.Value.m_seq_num != seq) continue;
            list.Remove(node);
            return true;
        }
        return false;
    }

    public static void ClearAllRequests()
    {
        using var scope = Guard();
        m_sending_request_linked_list.Clear();
        m_waiting_request_linked_list.Clear();
        m_low_priority_waiting_request_linked_list.Clear();
    }

    public static void ClearRequestsByCommand(string command)
    {
        using var scope = Guard();
        Remove(m_sending_request_linked_list, command);
        Remove(m_waiting_request_linked_list, command);
        Remove(m_low_priority_waiting_request_linked_list, command);
    }

    static void Remove(LinkedList<NetReq> list, string command)
    {
        for (var node = list.First; node != null;)
        {
            var next = node.Next;
            if (node.Value.m_command == command) list.Remove(node);
            node = next;
        }
    }

    /// <summary>The most that waited since the last call.</summary>
    public static int GetAndClearMaxCount()
    {
        using var scope = Guard();
        int most = MAX_REQUEST_QUEUE_COUNT;
        MAX_REQUEST_QUEUE_COUNT = WaitingCount;
        return most;
    }

    /// <summary>Who holds the lock may take it again.</summary>
    static Lock.Scope Guard() => needNetReqQueueLock ? m_request_list_lock.EnterScope() : default;
}
