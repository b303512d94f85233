using Microsoft.Data.Sqlite;

namespace Tolvix.Server;

/// <summary>
/// SQL against the server's one file. Statements are interpolated strings whose values travel as parameters,
/// so nothing that came from outside can change what a statement does.
/// </summary>
sealed class Database : IDisposable
{
    const int Corrupt = 11, Full = 13, NotADatabase = 26;

    /// <summary>In pages of 4 kB, unless the file is much larger.</summary>
    const int LargestHoles = 10_000;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> prepared = [];

    Database(string file)
    {
        connection = Connect(file);
        try
        {
            // Closing a file that turns out to be damaged would write what a killed server has left beside it into it, and it may be a
            // sound copy that somebody has just put there.
            BringHomeOnClose(false);
            connection.CreateFunction("hash", static (string text) => Tokens.Hash(text), isDeterministic: true);
            // SQLite itself knows the small letters of English only.
            connection.CreateFunction("fold", static (string text) => text.Normalize().ToLowerInvariant(), isDeterministic: true);
            connection.CreateFunction("bare", static (string text) => PlayerNames.WithoutAccents(text), isDeterministic: true);
            RunScript("pragma journal_mode = wal; pragma synchronous = normal; pragma wal_autocheckpoint = 0; pragma foreign_keys = on; pragma journal_size_limit = 50000000; pragma temp_store = memory;");
            // What is only true while the server runs, but undone like everything else when work fails.
            RunScript("""
                create temp table held (
                    place text not null, player text not null, item integer not null, amount integer not null, primary key (place, player)) without rowid;
                create index temp.heldOfPlayer on held (player);
                """);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    public static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Makes the file if there is none, and brings an older one up to date.</summary>
    public static Database Open(string file)
    {
        // SQLite gives the files beside it the same rights, whatever folder they are in.
        if (!OperatingSystem.IsWindows())
            using (var made = new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite }))
                File.SetUnixFileMode(made.SafeFileHandle, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        Database? database = null;
        try
        {
            database = new Database(file);
            // A file that was copied while somebody wrote can open, and lose what people put into it later.
            if (database.Value<string>($"pragma quick_check(1)") is not "ok" and var fault) throw new SqliteException(fault, Corrupt);
            Schema.Prepare(database);
            // The names as searches compare them. Triggers of the file itself would need this program's functions wherever it is opened.
            database.RunScript("""
                create temp trigger foldNewName after insert on player begin update player set folded = fold(new.name), bare = bare(new.name) where id = new.id; end;
                create temp trigger foldChangedName after update of name on player begin update player set folded = fold(new.name), bare = bare(new.name) where id = new.id; end;
                """);
            // What was deleted leaves holes. Small ones fill up again.
            if (database.Value<long>($"pragma freelist_count") > Math.Max(LargestHoles, database.Value<long>($"pragma page_count") / 4)) database.Shrink();
            database.BringHomeOnClose(true);
            return database;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            database?.Dispose();
            throw new DamagedDataException(file);
        }
        catch
        {
            database?.Dispose();
            throw;
        }
    }

    /// <summary>Everything inside happens, or nothing does.</summary>
    public T Transact<T>(Func<T> change)
    {
        Run($"begin");
        try
        {
            var result = change();
            Run($"commit");
            return result;
        }
        catch
        {
            try
            {
                Run($"rollback");
            }
            catch (SqliteException)
            {
                // The file has already given the transaction up. What went wrong first is worth knowing.
            }
            throw;
        }
    }

    void BringHomeOnClose(bool isWanted) =>
        SQLitePCL.raw.sqlite3_db_config(connection.Handle, SQLitePCL.raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, isWanted ? 0 : 1, out _);

    void Shrink()
    {
        try
        {
            RunScript("vacuum");
        }
        catch (SqliteException error) when (error.SqliteErrorCode == Full)
        {
            // It needs as much room again as all that is kept. Until there is some, the holes are the room that is left.
            RunScript("pragma wal_checkpoint(truncate)");
        }
    }

    public void RunScript(string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>How many rows changed.</summary>
    public int Run(FormattableString sql) => Prepare(sql).ExecuteNonQuery();

    /// <summary>The first column of the first row, or the default.</summary>
    public T? Value<T>(FormattableString sql)
    {
        using var reader = Prepare(sql).ExecuteReader();
        return reader.Read() && !reader.IsDBNull(0) ? reader.GetFieldValue<T>(0) : default;
    }

    public T? First<T>(FormattableString sql, Func<Row, T> read) where T : class
    {
        using var reader = Prepare(sql).ExecuteReader();
        return reader.Read() ? read(new Row(reader)) : null;
    }

    public List<T> List<T>(FormattableString sql, Func<Row, T> read)
    {
        using var reader = Prepare(sql).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(new Row(reader)));
        return rows;
    }

    public void Dispose()
    {
        foreach (var command in prepared.Values) command.Dispose();
        connection.Dispose();
    }

    SqliteCommand Prepare(FormattableString sql)
    {
        if (!prepared.TryGetValue(sql.Format, out var command))
        {
            command = connection.CreateCommand();
            var names = new object[sql.ArgumentCount];
            for (var i = 0; i < names.Length; i++)
            {
                names[i] = "$p" + i;
                command.Parameters.Add(new SqliteParameter { ParameterName = "$p" + i });
            }
            command.CommandText = string.Format(sql.Format, names);
            prepared.Add(sql.Format, command);
        }
        for (var i = 0; i < sql.ArgumentCount; i++) command.Parameters[i].Value = sql.GetArgument(i) ?? DBNull.Value;
        return command;
    }
}

/// <summary>The columns of one result row, by place.</summary>
readonly struct Row(SqliteDataReader reader)
{
    public string? Text(int column) => reader.IsDBNull(column) ? null : reader.GetString(column);

    public long Long(int column) => reader.IsDBNull(column) ? 0 : reader.GetInt64(column);

    public int Int(int column) => (int)Long(column);

    public byte[] Bytes(int column) => reader.GetFieldValue<byte[]>(column);

    public bool Bool(int column) => Long(column) != 0;
}
